/** Opens the browser's file dialog. On a phone, `capture` opens the camera instead. */
export function chooseFiles(
  accept: string,
  isMultiple: boolean,
  capture?: string,
): Promise<File[]> {
  return new Promise((resolve) => {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = accept;
    input.multiple = isMultiple;
    input.hidden = true;
    if (capture) input.setAttribute('capture', capture);
    const handleChoice = () => {
      input.remove();
      resolve([...(input.files ?? [])]);
    };
    input.addEventListener('change', handleChoice);
    input.addEventListener('cancel', handleChoice);
    // The input has to be on the page. Otherwise, browsers may delete it while its dialog is open,
    // and the choice is lost.
    document.body.append(input);
    input.click();
  });
}

export async function chooseFile(accept: string, capture?: string): Promise<File | undefined> {
  return (await chooseFiles(accept, false, capture))[0];
}
