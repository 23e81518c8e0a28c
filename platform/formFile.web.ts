import type { LocalFile } from './types';

export async function appendFile(form: FormData, field: string, file: LocalFile): Promise<void> {
  const content = await (await fetch(file.uri)).blob();
  form.append(field, new File([content], file.fileName, { type: file.mimeType }));
}
