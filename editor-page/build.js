// Makes the page that texts are written in: one file with everything inside. Each time the app is
// bundled, metro.config.js makes it anew; while the app runs, `npm run editor-page` does.
const { createHash } = require('node:crypto');
const { mkdirSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');
const { buildSync } = require('esbuild');

const folder = join(__dirname, '../assets/editor');

function bundle(entry) {
  const { outputFiles } = buildSync({
    entryPoints: [join(__dirname, entry)],
    bundle: true,
    minify: true,
    write: false,
    target: ['chrome74', 'safari15'],
    loader: { '.png': 'dataurl', '.woff2': 'dataurl' },
    legalComments: 'none',
  });
  return outputFiles[0].text.trim();
}

const script = bundle('main.ts');
const policy = [
  "default-src 'none'",
  `script-src 'sha256-${createHash('sha256').update(script).digest('base64')}'`,
  "style-src 'unsafe-inline'",
  'font-src data:',
  'img-src data: http: https:',
  'media-src http: https:',
].join('; ');

mkdirSync(folder, { recursive: true });
writeFileSync(
  join(folder, 'editor.html'),
  `<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<meta http-equiv="Content-Security-Policy" content="${policy}">
<meta name="viewport" content="width=device-width, initial-scale=1, maximum-scale=1, user-scalable=no">
<title>Editor</title>
<style>${bundle('page.css')}</style>
</head>
<body><script>${script}</script></body>
</html>
`,
);
