// Names the functions in a player's report of a game that has stopped: node browser/site/trace.js <REPORT
//
// Its build has to be among those whose symbols lie in build/browser/symbols, or in the folder given.
const fs = require('fs');
const path = require('path');

const folder = process.argv[2] || path.join(__dirname, '../../build/browser/symbols');
const report = fs.readFileSync(0, 'utf8');
const build = report.match(/build ([0-9a-f]{32})/)?.[1];
const file = path.join(folder, String(build));
if (!fs.existsSync(file)) {
  console.error(build ? `${folder} has no symbols of build ${build}.` : 'The report names no build.');
  process.exit(1);
}
const unescape = name => name.replace(/\\([0-9a-f]{2})/g, (all, code) => String.fromCharCode(parseInt(code, 16)));
const names = new Map(fs.readFileSync(file, 'utf8').split('\n').map(line => {
  const colon = line.indexOf(':');
  return [line.slice(0, colon), unescape(line.slice(colon + 1))];
}));
process.stdout.write(report.replace(/wasm-function\[(\d+)\]/g, (all, number) => names.get(number) ?? all));
