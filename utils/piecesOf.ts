interface Sliceable<Piece> {
  length: number;
  slice(from: number, to: number): Piece;
}

/** Splits a list or a text into pieces of this length. The last one may be shorter. */
export const piecesOf = <Piece>(whole: Sliceable<Piece>, size: number): Piece[] =>
  Array.from({ length: Math.ceil(whole.length / size) }, (_, index) =>
    whole.slice(index * size, (index + 1) * size),
  );
