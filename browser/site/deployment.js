// Of the assets' deployment.json only the pages that the game opens, as text; undefined without one. Anybody can read
// what is handed out, and the rest are keys (game/core/Deployment.h).
const fs = require('fs');
const path = require('path');

exports.pagesIn = assets => {
  const file = path.join(assets, 'deployment.json');
  if (!fs.existsSync(file)) return undefined;
  const isPage = ([name]) => /_LINK$|^storePageAddress$/.test(name);
  return JSON.stringify(Object.fromEntries(Object.entries(JSON.parse(fs.readFileSync(file, 'utf8'))).filter(isPage)));
};
