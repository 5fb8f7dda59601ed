import { Document, Refusal, type Service } from './answers';
import { drawPicture } from './pictures';

const picture = (drawing: string | undefined) => {
  if (!drawing) throw new Refusal(404, 'picture.not.found');
  return new Document('image/svg+xml', drawing, { 'Cache-Control': 'max-age=86400' });
};

/** Pictures and documents, each made when it is asked for. */
export const files: Service = {
  'GET /d/image/{source}': ({ query }) =>
    picture(drawPicture(query.get('path') ?? '', query.get('size') ?? 'phare')),
};
