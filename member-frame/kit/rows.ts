/** What is known of a list's rows, which may differ in height and mostly aren't drawn. */
export class Rows {
  private readonly heights = new Map<string, number>();
  private total = 0;
  /** Where the first row begins, under the header of the list. */
  private top = 0;
  /** As they last stood. */
  private keys: readonly string[] = [];

  measured(key: string, index: number, { y, height }: { y: number; height: number }): void {
    this.total += height - (this.heights.get(key) ?? 0);
    this.heights.set(key, height);
    if (index === 0) this.top = y;
  }

  shown(keys: readonly string[]): void {
    if (keys.length > 0) this.keys = keys;
  }

  /** A row that was never drawn is as high as the others are on average. */
  heightOf(key: string | undefined): number {
    return this.heights.get(key ?? '') ?? this.total / (this.heights.size || 1);
  }

  offsetOf(index: number, keys: readonly string[]): number {
    return keys.slice(0, index).reduce((y, key) => y + this.heightOf(key), this.top);
  }

  /** Which row stands at an offset; none in the header or past the end. */
  at(y: number, keys: readonly string[]): number {
    if (y < this.top) return -1;
    let end = this.top;
    return keys.findIndex((key) => {
      end += this.heightOf(key);
      return end > y;
    });
  }

  /** Where to find now what stood at an offset: there may be other rows, or another order. */
  follow(y: number, keys: readonly string[]): number {
    const before = this.at(y, this.keys);
    const now = keys.indexOf(this.keys[before] ?? '');
    if (now < 0) return y;
    return y - this.offsetOf(before, this.keys) + this.offsetOf(now, keys);
  }
}
