/** "1 item", "2 items"; `many` for what ends otherwise. */
export const counting = (count: number, what: string, many = `${what}s`): string =>
  `${count} ${count === 1 ? what : many}`;
