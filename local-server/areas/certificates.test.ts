/** @jest-environment node */
import { readBody } from '@/local-server/kernel/http';
import { startLocalServer } from '@/local-server/start';
import { send, signInAs } from '@/local-server/testClient';
import { quietWorld } from '@/local-server/testWorld';

test('the public page of a certificate shows its owner, its subject and its dates', async () => {
  const server = await startLocalServer({ port: 0, print: () => {} });
  const page = async (path: string) => (await readBody(await send(server, path))).toString();
  const member = await signInAs(server, 'member');
  const { certificate_code } = await member('/api/cert/status', { certification_id: 4 });
  const exam = await page(`/c/${certificate_code}`);
  // A dot does not match a line break, so these texts must stand in this order on one line of the
  // page.
  expect(exam).toMatch(/Understanding local merchants.*Wanjiku Kamau.*Issued on.*Valid until/);

  const { cert_id } = await member('/api/skill-certificate', { category_code: 'geography' });
  expect(await page(`/verify/${cert_id}`)).toMatch(/Geography.*Wanjiku Kamau.*Issued on/);

  // The second path uses a real exam code on the page for skill certificates: each page must find
  // only its own kind.
  for (const path of ['/c/BRV-0000-0000', `/verify/${certificate_code}`]) {
    expect(await page(path)).toContain('Certificate not found');
  }
  await server.stop();
});

test('a certificate has the Kenyan date of the day on which it was earned', () => {
  const { ask } = quietWorld(Date.UTC(2026, 0, 6, 4));
  const certificate = ask(11, '/api/skill-certificate', { category_code: 'geography' });
  // This is 40 days before the world's clock, so the date comes from when the certificate was
  // earned, not from the day of the request.
  expect(certificate).toMatchObject({ date_issued: '2025-11-27' });
});
