package ke.brivano.app;

import com.facebook.react.modules.network.OkHttpClientProvider;
import java.io.File;
import java.io.IOException;
import java.util.concurrent.TimeUnit;
import okhttp3.Cache;
import okhttp3.ConnectionPool;
import okhttp3.Interceptor;
import okhttp3.MediaType;
import okhttp3.Request;
import okhttp3.RequestBody;
import okhttp3.Response;
import okio.BufferedSink;

/**
 * By itself the phone's HTTP client sends a call again when the line breaks before the answer, though
 * the server may have acted. Here a call that changes something, which has an id, leaves the phone once.
 */
public final class SingleSend {
  private static final long CACHE_BYTES = 10 * 1024 * 1024;
  private static final int SEND_BUFFER_BYTES = 64 * 1024;
  private static final ConnectionPool LINES = new ConnectionPool(5, 60, TimeUnit.SECONDS);

  public static void install(File cacheDir) {
    Cache cache = new Cache(new File(cacheDir, "http-cache"), CACHE_BYTES);
    OkHttpClientProvider.setOkHttpClientFactory(() ->
        OkHttpClientProvider.createClientBuilder()
            .cache(cache)
            .addInterceptor(SingleSend::once)
            .addNetworkInterceptor(SingleSend::inSmallPortions)
            .connectionPool(LINES)
            // A dead line is found out before the next call takes it.
            .pingInterval(30, TimeUnit.SECONDS)
            .build());
  }

  private static Response once(Interceptor.Chain chain) throws IOException {
    Request request = chain.request();
    RequestBody body = request.body();
    if (body == null || request.header("Idempotency-Key") == null) return chain.proceed(request);
    // The client finds out that the server has closed a resting line only by a call that fails, and
    // then sends it again, which is forbidden here: such a call gets a new line.
    LINES.evictAll();
    return chain.proceed(request.newBuilder().method(request.method(), new Once(body)).build());
  }

  /**
   * On HTTP/2 the client ends a line whose ping isn't answered in time, and the ping waits behind
   * whatever lies in the phone's send buffer. By itself that takes in a whole photo, which a slow line
   * needs minutes for.
   */
  private static Response inSmallPortions(Interceptor.Chain chain) throws IOException {
    chain.connection().socket().setSendBufferSize(SEND_BUFFER_BYTES);
    return chain.proceed(chain.request());
  }

  private static final class Once extends RequestBody {
    private final RequestBody body;

    Once(RequestBody body) {
      this.body = body;
    }

    @Override
    public MediaType contentType() {
      return body.contentType();
    }

    @Override
    public long contentLength() throws IOException {
      return body.contentLength();
    }

    @Override
    public void writeTo(BufferedSink sink) throws IOException {
      body.writeTo(sink);
    }

    @Override
    public boolean isOneShot() {
      return true;
    }
  }
}
