// What a new player needs first: a robot founds a company and sets out, and notes what the game reads of the packs
// (stories/start/FirstReads.cpp). That takes a minute, and is done again only when packs have changed.
const crypto = require('crypto');
const fs = require('fs');
const path = require('path');
const {spawnSync} = require('child_process');

// A pack ends with the checksum of its table of contents.
function layoutOf(folder) {
  const sum = crypto.createHash('sha256');
  for (const name of fs.readdirSync(folder, {recursive: true}).filter(each => each.endsWith('.pack')).sort()) {
    const file = fs.openSync(path.join(folder, name)), {size} = fs.fstatSync(file), end = Buffer.alloc(4);
    fs.readSync(file, end, 0, end.length, Math.max(0, size - end.length));
    fs.closeSync(file);
    sum.update(`${name} ${size} ${end.toString('hex')}\n`);
  }
  return sum.digest('hex');
}

exports.noteReads = ({assets, game, reads}) => {
  const title = `packs ${layoutOf(assets)}\n`;
  if (fs.existsSync(reads) && fs.readFileSync(reads, 'utf8').startsWith(title)) return;
  console.log('A robot notes what a new player needs first');
  const notes = reads + '.new';
  const {status} = spawnSync(game, ['--headless', '--scene', 'story-start-reads'],
                             {env: {...process.env, RIGWAY_READS: notes}, stdio: ['ignore', 'ignore', 'inherit']});
  if (status !== 0) return console.error('The robot has failed, so players will wait longer than they need to');
  fs.writeFileSync(reads, title + fs.readFileSync(notes, 'utf8'));
  fs.rmSync(notes);
};
