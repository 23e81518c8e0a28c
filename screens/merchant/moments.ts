/** Days and times in Kenya, typed as text. Which of them exist is for the server to say. */

export const isDay = (typed: string): boolean => /^\d{4}-\d\d-\d\d$/.test(typed);

export const isMoment = (day: string, time: string): boolean =>
  isDay(day) && /^\d\d:\d\d$/.test(time);
