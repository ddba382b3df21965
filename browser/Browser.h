// The game in a browser. Five threads share the work:
//
//   page             page/page.js and what it imports: fingers, keys, words for the player, the way to the speakers.
//                    support.js comes first, and runs in any browser
//   game             page/worker.js calls the program (Main.cpp), which asks back through host.js. storage.js keeps
//                    files open: files.js and saves.js have the player's in them, pieces.js and packs.js the world's
//   fetching         page/carrier.js brings the world's pieces; receiving.js checks them, for the game's thread, too
//   sound            page/sound.js runs the mixing desk (sound/)
//   service worker   page/sw.js outlives them all: it keeps one whole build, and brings new ones
//
// site/ makes the folder that web servers hand out.
#pragma once

// What the page calls on the game's thread; engine/device/browser/Window.cpp has what it tells of screen and player.
extern "C" {

[[clang::export_name("Start")]] void Start();
/// Returns how many frames a second the game wants.
[[clang::export_name("RunFrame")]] float RunFrame(double seconds);
/// A new build waits for a moment at which the player loses nothing.
[[clang::export_name("OfferRestart")]] void OfferRestart();
}
