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
 * If the connection breaks before the reply, Android's HTTP client automatically sends the request
 * again, although the server may already have done it. This class makes sure that requests with an
 * idempotency key, which change something, are only sent once.
 */
public final class SingleSend {
  private static final long CACHE_BYTES = 10 * 1024 * 1024;
  private static final int SEND_BUFFER_BYTES = 64 * 1024;
  private static final ConnectionPool CONNECTIONS = new ConnectionPool(5, 60, TimeUnit.SECONDS);

  public static void install(File cacheDir) {
    Cache cache = new Cache(new File(cacheDir, "http-cache"), CACHE_BYTES);
    OkHttpClientProvider.setOkHttpClientFactory(() ->
        OkHttpClientProvider.createClientBuilder()
            .cache(cache)
            .addInterceptor(SingleSend::once)
            .addNetworkInterceptor(SingleSend::inSmallPortions)
            .connectionPool(CONNECTIONS)
            // Finds dead connections before the next request uses them.
            .pingInterval(30, TimeUnit.SECONDS)
            .build());
  }

  private static Response once(Interceptor.Chain chain) throws IOException {
    Request request = chain.request();
    RequestBody body = request.body();
    if (body == null || request.header("Idempotency-Key") == null) return chain.proceed(request);
    // The client only notices that the server has closed an idle connection when a request fails.
    // As this request mustn't be sent again, it gets a new connection.
    CONNECTIONS.evictAll();
    return chain.proceed(request.newBuilder().method(request.method(), new Once(body)).build());
  }

  /**
   * On HTTP/2, the client closes a connection if the reply to its ping is late, and the ping has to
   * wait for everything in the phone's send buffer. By default, that holds a whole photo, which
   * takes minutes on a slow connection.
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
