// What open trailers carry. Each draws with the origin on the deck, in the middle of the room for loads: 13 metres on
// a flatbed, 9.5 on a low loader.
#pragma once

#include "content/kit/Kit.h"

namespace content::loads {

inline const Look Pane{Hex(0x263644), Made::Window};

// Goods
void Sand(Mesh&), Coal(Mesh&), Scrap(Mesh&), Bricks(Mesh&), Marble(Mesh&), Bales(Mesh&), Drums(Mesh&);
void CagedTanks(Mesh&), Logs(Mesh&), Timber(Mesh&), Firewood(Mesh&), Trunks(Mesh&), Tyres(Mesh&), Pipes(Mesh&);
// Machines and vehicles
void Tractors(Mesh&), DamagedTruck(Mesh&), ExcavatorParts(Mesh&), Excavator(Mesh&), Carriage(Mesh&), Streetcar(Mesh&);
void Locomotive(Mesh&), ThreeCars(Mesh&), FiveCars(Mesh&), SailingYacht(Mesh&), MotorYacht(Mesh&);
// Military
void BallisticMissile(Mesh&), RocketEngine(Mesh&), Fighter(Mesh&), Helicopter(Mesh&), DamagedHelicopter(Mesh&);
void HeavyTank(Mesh&), ArmouredCar(Mesh&), LightTank(Mesh&), DamagedTank(Mesh&), GuidedMissiles(Mesh&);
void JetEngines(Mesh&);

// What loads are made fast and made of.
void AddStrap(Mesh& mesh, float z, float half, float top);          // over something square
void AddRoundStrap(Mesh& mesh, float z, float axis, float radius);  // over something round, with its cradle
void AddChains(Mesh& mesh, vec3 leftEye);                           // from both sides of a machine to the deck
void AddTracks(Mesh& mesh, float length, float height, const Look& wheels);
void Wreck(Mesh& mesh, vec3 where, float reach);  // dents and soot around a place

// A ring for Mesh::Loft that stands across z: an ellipse at `boxiness` 2, ever more a rectangle above.
Line3 Section(float z, float halfWidth, float bottom, float top, float boxiness = 2, int points = 16);

}  // namespace content::loads
