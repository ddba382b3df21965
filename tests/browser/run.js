// Runs the tests beside it, or those whose names hold one of the words given: node tests/browser/run.js [WORD...]
const fs = require('fs');
const os = require('os');
const path = require('path');
const {run} = require('node:test');

const words = process.argv.slice(2);
const files = fs.readdirSync(__dirname).filter(name => {
  return name.endsWith('.test.js') && (!words.length || words.some(word => name.includes(word)));
});
if (!files.length) {
  console.log('No test is called that.');
  process.exit(2);
}

// Drawing without a graphics chip takes about three cores for each browser.
const cores = Number(process.env.JOBS) || os.cpus().length;
const counts = {pass: 0, fail: 0};
const note = kind => ({name, file, details, skip}) => {
  // A file counts only if it fails by itself.
  if (name.endsWith('.test.js') && (kind === 'pass' || details.error.failureType === 'subtestsFailed')) return;
  if (skip) return console.log(`skip  ${name}: ${skip}`);
  ++counts[kind];
  console.log(`${kind === 'pass' ? 'pass ' : 'SHORT'} ${name} (${(details.duration_ms / 1000).toFixed(1)} s)`);
  if (kind === 'fail') console.log(`      ${details.error.cause?.stack ?? details.error.message}`);
};
run({files: files.map(name => path.join(__dirname, name)), concurrency: Math.max(1, Math.floor(cores / 3))})
  .on('test:pass', note('pass')).on('test:fail', note('fail')).on('test:stderr', ({message}) => process.stderr.write(message))
  .on('end', () => {
    console.log(`${counts.pass} passed, ${counts.fail} failed`);
    process.exitCode = counts.fail || !counts.pass ? 1 : 0;
  }).resume();
