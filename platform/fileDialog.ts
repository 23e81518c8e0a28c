/** The browser's own file dialog. On a phone `capture` makes it open the camera. */
export function chooseAll(accept: string, multiple: boolean, capture?: string): Promise<File[]> {
  return new Promise((done) => {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = accept;
    input.multiple = multiple;
    if (capture) input.setAttribute('capture', capture);
    input.addEventListener('change', () => done([...(input.files ?? [])]));
    input.addEventListener('cancel', () => done([]));
    input.click();
  });
}

export async function choose(accept: string, capture?: string): Promise<File | undefined> {
  return (await chooseAll(accept, false, capture))[0];
}
