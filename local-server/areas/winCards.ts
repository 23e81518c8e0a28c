/*
 * Serves the score of a finished round as an SVG picture, found by the token in the path.
 */
import { area } from '@/local-server/kernel/area';
import type { HttpRoute } from '@/local-server/kernel/routes';
import { configById } from './rounds/configs';

/** Draws the picture of a finished round for its share link, like the public website. */
const showRound: HttpRoute = ({ world, pathParams }, _request, response) => {
  // The token is the round's id, compared as text, so “07” doesn't find round 7. Unknown rounds
  // and those without a result both get a 404.
  const round = world.state.rounds.attempts.find(({ id }) => String(id) === pathParams.token);
  if (!round?.result) {
    response.writeHead(404).end();
    return;
  }
  // A bare ampersand would make the SVG invalid XML, and the picture would not be drawn.
  const category = configById(world, round.configId)?.category.name.replace(/&/g, '&amp;');
  response.writeHead(200, { 'Content-Type': 'image/svg+xml; charset=utf-8' });
  response.end(
    '<svg xmlns="http://www.w3.org/2000/svg" width="500" height="600" font-family="sans-serif" ' +
      'font-weight="bold" text-anchor="middle" fill="#fff"><rect width="500" height="600" fill="#12703f"/>' +
      `<text x="250" y="150" font-size="34">${category ?? 'Quiz'}</text>` +
      `<text x="250" y="340" font-size="130">${round.result.score}/${round.asked.length}</text>` +
      '<text x="250" y="500" font-size="34">Brivano</text></svg>',
  );
};

export default area({ httpRoutes: { 'GET /share/card/image/:token': showRound } });
