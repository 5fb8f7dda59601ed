// Writes the classes of both sockets' messages from their schemas (*.proto). The generator comes for the run only.
import { execFileSync } from 'node:child_process';
import { join } from 'node:path';

const template = {
  version: 'v2',
  plugins: [{ local: 'protoc-gen-es', out: 'src/backend', opt: 'target=ts' }],
};
const generator = ['--yes', '--package=@bufbuild/buf@1.76.0', '--package=@bufbuild/protoc-gen-es@2.17.0'];
execFileSync(
  'npx',
  [...generator, 'buf', 'generate', 'src/backend', '--template', JSON.stringify(template)],
  {
    cwd: join(import.meta.dirname, '..'),
    stdio: 'inherit',
  },
);
