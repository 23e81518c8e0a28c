/** "1 item", "2 items" */
export const counting = (count: number, what: string): string =>
  `${count} ${what}${count === 1 ? '' : 's'}`;
