// Where fetched pieces of the packs are kept: in one file of slots in the browser's own storage. Where there is none, or
// no room left, they stay in memory, and the longest unused make way.
const SlotBytes = 1 << 19, HashBytes = 16, Slots = 4096;  // the file begins with a hash for each slot
const MostMemory = 96 << 20;

class Pieces {
  constructor(list) {
    this.list = list;       // [hash, size] of each piece
    this.slots = new Map();  // by hash
    this.free = [];         // slots of pieces that no longer exist
    this.used = 0;          // slots that the file has
    this.memory = new Map();  // by hash, the latest used last
    this.memoryBytes = 0;
  }

  async open() {
    try {
      const folder = await storage.folder('packs');
      this.file = await storage.openFile(folder.getFileHandle('pieces', {create: true}));
      this.readHashes();
    } catch (error) {
      console.log('Fetched packs are not kept: ' + error);
    }
  }

  readHashes() {
    const hashes = new Uint8Array(Slots * HashBytes), listed = new Set(this.list.map(([hash]) => hash));
    const known = Math.floor(this.file.read(hashes, {at: 0}) / HashBytes);
    for (let slot = 0; slot < known; ++slot) {
      const bytes = hashes.subarray(slot * HashBytes, (slot + 1) * HashBytes);
      if (!bytes.some(byte => byte)) continue;
      this.used = slot + 1;
      const hash = inHex(bytes);
      listed.has(hash) && !this.slots.has(hash) ? this.slots.set(hash, slot) : this.free.push(slot);
    }
  }

  has(piece) {
    const [hash] = this.list[piece];
    return this.slots.has(hash) || this.memory.has(hash);
  }

  isFiled(piece) { return this.slots.has(this.list[piece][0]); }

  // Whether it would stay for good.
  hasRoom() { return (this.file && !this.isFull) || this.memoryBytes < MostMemory; }

  read(piece, offset, into) {
    const [hash] = this.list[piece], slot = this.slots.get(hash);
    if (slot !== undefined) {
      const count = this.file.read(into, {at: this.placeOf(slot) + offset});
      return void into.fill(0, count);  // a file that was cut short counts as damaged
    }
    const bytes = this.memory.get(hash);
    this.memory.delete(hash);
    this.memory.set(hash, bytes);
    into.set(bytes.subarray(offset, offset + into.length));
  }

  placeOf(slot) { return Slots * HashBytes + slot * SlotBytes; }

  add(piece, bytes) {
    const [hash] = this.list[piece];
    if (this.has(piece) || this.store(hash, bytes)) return;
    this.memory.set(hash, bytes);
    this.memoryBytes += bytes.length;
    for (const [oldest, {length}] of this.memory) {
      if (this.memoryBytes <= MostMemory || oldest === hash) break;
      this.memory.delete(oldest);
      this.memoryBytes -= length;
    }
  }

  // The hash comes last: what it names is there, even if the browser is killed in between.
  store(hash, bytes) {
    if (!this.file || (!this.free.length && this.used === Slots)) return false;
    const slot = this.free.length ? this.free.pop() : this.used++;
    try {
      this.write(bytes, this.placeOf(slot));
      this.write(Uint8Array.from(hash.match(/../g), digits => parseInt(digits, 16)), slot * HashBytes);
      this.slots.set(hash, slot);
      return true;
    } catch (error) {
      console.log('A piece is not kept: ' + error);
      this.isFull = !storage.isDoubtful;
      this.free.push(slot);
      return false;
    }
  }

  write(bytes, at) {
    if (this.file.write(bytes, {at}) !== bytes.length) throw new Error('the device is full');
  }

  remove(piece) {
    const [hash] = this.list[piece], slot = this.slots.get(hash), bytes = this.memory.get(hash);
    if (this.slots.delete(hash)) {
      this.free.push(slot);
      try { this.write(new Uint8Array(HashBytes), slot * HashBytes); } catch {}
    }
    if (this.memory.delete(hash)) this.memoryBytes -= bytes.length;
  }
}
