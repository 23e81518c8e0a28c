/**
 * Remembers the heights of a list's rows, which may differ, and estimates those that aren't
 * rendered.
 */
export class RowHeights {
  private readonly heights = new Map<string, number>();
  private totalHeight = 0;
  /** Where the first row begins, under the header of the list. */
  private top = 0;
  /** The rows in their last order. */
  private keys: readonly string[] = [];

  setHeight(key: string, index: number, { y, height }: { y: number; height: number }): void {
    this.totalHeight += height - (this.heights.get(key) ?? 0);
    this.heights.set(key, height);
    if (index === 0) this.top = y;
  }

  setKeys(keys: readonly string[]): void {
    if (keys.length > 0) this.keys = keys;
  }

  /** Returns the average height for rows that were never rendered. */
  heightOf(key: string | undefined): number {
    return this.heights.get(key ?? '') ?? this.totalHeight / (this.heights.size || 1);
  }

  offsetOf(index: number, keys: readonly string[]): number {
    return keys.slice(0, index).reduce((y, key) => y + this.heightOf(key), this.top);
  }

  /** Returns the index of the row at an offset, or -1 in the header and past the end. */
  indexAt(y: number, keys: readonly string[]): number {
    if (y < this.top) return -1;
    let end = this.top;
    return keys.findIndex((key) => {
      end += this.heightOf(key);
      return end > y;
    });
  }

  /**
   * Returns the new offset of the row that was at an old one: there may be other rows now, or
   * another order.
   */
  newOffsetOf(y: number, keys: readonly string[]): number {
    const oldIndex = this.indexAt(y, this.keys);
    const newIndex = keys.indexOf(this.keys[oldIndex] ?? '');
    if (newIndex < 0) return y;
    return y - this.offsetOf(oldIndex, this.keys) + this.offsetOf(newIndex, keys);
  }
}
