/*
 * Describes a body and a head as distance fields, negative inside, which get their shape from a
 * person's build, sex, age and features. The constructor turns the person into a few shared
 * measures and joints, and the fields join simple solids around them with soft seams. Torso, Arm
 * and Leg work in the body's space, Hand moves the point into the hand's space first, and the face
 * fields expect a point in the head's space. They model one half only, so callers fold the point
 * before asking.
 */
#include "content/people/figure/Form.h"

namespace content::people {

// Keeps a reference to the person, who must outlive the form. The joints build on each other,
// shoulder to elbow to wrist, and on girth and breadth, so the order in which the header declares
// these fields matters.
Form::Form(const Person& person)
    : who(person),
      scale(person.body.height / ModelledHeight),
      girth(person.body.build * 0.013f),
      breadth(person.body.woman ? 0.87f : 1 + 0.04f * person.body.build),
      handSize(person.body.woman ? 0.98f : 1.10f),
      headSize(person.body.woman ? 1.20f : 1.22f),
      shoulder(0.163f * breadth + girth * 0.6f, 1.378f, -0.014f),
      elbow(shoulder + DownTheArm * 0.272f),
      wrist(elbow + DownTheArm * 0.245f) {}

// Both Torso and Leg melt this in, so the two fields agree where they meet.
float Form::Seat(vec3 p) const { return Ball(p, {0.070f, 0.925f, -0.044f}, 0.079f + girth * 0.7f); }

float Form::Torso(vec3 p) const {
    const bool woman = who.body.woman;
    const float belly = who.body.belly;
    const float neck = 0.054f + girth * 0.5f - (woman ? 0.007f : 0);
    float d = Egg(p, {0, 0.950f, -0.004f}, vec3(woman ? 0.154f : 0.144f, 0.120f, 0.110f) + girth);
    d = Melt(d, Egg(p, {0, 1.085f, 0.002f}, vec3(woman ? 0.110f : 0.122f, 0.150f, 0.094f) + girth), 0.09f);
    d = Melt(d, Egg(p, {0, 1.270f, -0.006f}, vec3(0.143f * breadth, 0.180f, 0.107f) + girth), 0.09f);
    d = Melt(d, Limb(p, {0.03f, 1.425f, -0.022f}, {0.146f * breadth, 1.374f, -0.014f}, 0.054f, 0.049f), 0.08f);
    d = Melt(d, Limb(p, {0, 1.420f, -0.022f}, {0, 1.530f, -0.008f}, 0.072f + girth * 0.6f, neck), 0.05f);
    d = Melt(d, Seat(p), 0.05f);
    // The radii begin at 0.8 of the listed size, so without this test a flat belly would get a
    // bulge too. A belly of 1 gives 1.22 times the size and moves it forward to z 0.048.
    if (belly > 0) {
        const vec3 radii = vec3(0.130f, 0.135f, 0.095f) * (0.8f + 0.42f * belly);
        d = Melt(d, Egg(p, {0, 1.055f, 0.030f + 0.018f * belly}, radii), 0.07f);
    }
    if (woman) return Melt(d, Ball(p, {0.066f, 1.262f, 0.074f}, 0.056f), 0.05f);
    return Melt(d, Egg(p, {0.05f, 1.300f, 0.046f}, {0.085f, 0.085f, 0.060f}), 0.06f);
}

float Form::Arm(vec3 p) const {
    const float thin = who.body.woman ? 0.88f : 1;
    const float atElbow = 0.041f * thin + girth * 0.4f;
    float d = Limb(p, shoulder + DownTheArm * 0.01f, elbow, 0.055f * thin + girth * 0.5f, atElbow);
    // Both limbs have the same radius at the elbow, so there is no step. The lower one runs 0.02
    // past the wrist to overlap the hand.
    d = Melt(d, Limb(p, elbow, wrist + DownTheArm * 0.02f, atElbow, 0.028f * thin + girth * 0.15f), 0.02f);
    return Melt(d, Ball(p, elbow + DownTheArm * 0.055f + vec3(0, 0, 0.004f), 0.042f * thin + girth * 0.3f), 0.03f);
}

float Form::Leg(vec3 p) const {
    float d = Limb(p, hip + vec3(-0.003f, -0.02f, -0.004f), knee, 0.086f + girth, 0.057f + girth * 0.6f);
    d = Melt(d, Limb(p, knee, ankle, 0.056f + girth * 0.6f, 0.040f), 0.03f);
    d = Melt(d, Egg(p, knee + vec3(0.003f, -0.125f, -0.020f), vec3(0.050f, 0.11f, 0.052f) + girth * 0.5f), 0.03f);
    return Melt(d, Seat(p), 0.05f);
}

// The two directions are perpendicular unit vectors, so dot products are enough to turn the point.
// FromHand undoes this exactly and must change along with it.
vec3 Form::ToHand(vec3 p) const {
    p -= wrist;
    return vec3(glm::dot(p, DownTheArm), glm::dot(p, BackOfHand), p.z) / handSize;
}

vec3 Form::FromHand(vec3 p) const { return wrist + (DownTheArm * p.x + BackOfHand * p.y + vec3(0, 0, p.z)) * handSize; }

float Form::Palm(vec3 p) { return Slab(p, {0.052f, 0, -0.001f}, {0.044f, 0.015f, 0.040f}, 0.014f); }

// The finger must be 0 to 3, counted from the thumb's side, as it indexes both tables unchecked.
// The tips spread by a tenth: the first two axes are 0.0195 apart at the root, where the fingers
// overlap, and 0.02145 at the tips, which leaves a gap of about 0.004.
float Form::Finger(vec3 p, int finger) {
    constexpr float Across[] = {0.0295f, 0.0100f, -0.0095f, -0.0285f};
    constexpr float Reach[] = {0.150f, 0.160f, 0.153f, 0.134f};
    return Limb(p, {0.080f, 0.001f, Across[finger]}, {Reach[finger], -0.008f, Across[finger] * 1.1f}, 0.0112f, 0.0088f);
}

float Form::Thumb(vec3 p) {
    constexpr vec3 knuckle(0.060f, -0.010f, 0.056f);
    // A plain minimum will do, since both parts have the radius 0.0125 at the knuckle.
    return std::min(Limb(p, {0.018f, -0.004f, 0.026f}, knuckle, 0.0165f, 0.0125f),
                    Limb(p, knuckle, {0.092f, -0.013f, 0.066f}, 0.0125f, 0.0095f));
}

float Form::Hand(vec3 p) const {
    p = ToHand(p);
    float d = Melt(Limb(p, {-0.03f, 0, 0}, {0.03f, 0, 0}, 0.026f, 0.024f), Palm(p), 0.02f);
    // The small melting radius keeps the fingers apart; a larger one would web them together.
    for (int finger = 0; finger < 4; finger++) d = Melt(d, Finger(p, finger), 0.004f);
    return Melt(d, Thumb(p), 0.01f);
}

// The haircuts are grown from this surface as well, so a change here moves the hair along with the
// head.
float Form::Skull(vec3 p) const {
    return Egg(p, {0, 0.034f, -0.016f}, {0.0775f + 0.005f * who.face.wide, 0.0935f, 0.0985f});
}

float Form::Face(vec3 p) const {
    const Features& face = who.face;
    const float man = who.body.woman ? 0 : 1;
    const float plump = who.body.build * 0.004f + face.cheeks * 0.003f;
    const float halfWidth = 0.0605f + 0.0045f * man + 0.006f * face.wide + plump;
    const float chinSize = 0.0175f + 0.002f * man + plump * 0.5f;
    const vec3 jaw(0.033f + 0.009f * face.jaw + 0.013f * man + 0.005f * face.wide, -0.061f - 0.009f * man, 0);
    const vec3 chin(0.006f + 0.006f * face.jaw + 0.007f * man, -0.092f - 0.006f * man - 0.009f * face.chin,
                    0.060f + 0.005f * face.chin);
    const float cheek = Ball(p, {0.0395f + 0.0015f * man + plump, -0.0265f, 0.0545f}, 0.0255f + plump);
    const float brow = Limb(p, {0, 0.020f, 0.0755f}, {0.046f, 0.024f, 0.0585f}, 0.0135f + 0.0015f * man, 0.012f);
    const float eyeSocket = Egg(p, {0.0335f, 0.0025f, 0.0965f}, {0.018f, 0.012f, 0.016f});
    const float mouth = Egg(p, {0, -0.066f, 0.069f}, {0.031f, 0.023f, 0.0225f});

    float d = Melt(Skull(p), Egg(p, {0, -0.030f, 0.018f}, {halfWidth, 0.075f + 0.005f * man, 0.073f}), 0.030f);
    d = Melt(d, Limb(p, jaw, chin, 0.0185f + plump, chinSize), 0.034f);
    d = Melt(d, Ball(p, {0, chin.y + 0.001f, chin.z + 0.001f}, chinSize + 0.001f), 0.020f);
    d = Melt(Melt(d, cheek, 0.030f), brow, 0.022f);
    // The sockets are carved after the cheeks and brow are on, or those would fill them again.
    d = Melt(Carve(d, eyeSocket, 0.016f), mouth, 0.020f);
    // The ear joins last, so neither the nose's seams nor the wrinkles touch it.
    return Melt(WithNose(d, p) + Wrinkles(p), Ear(p), 0.007f);
}

float Form::WithNose(float face, vec3 p) const {
    const float nose = who.face.nose, bridge = who.face.bridge;
    const float size = 1 + 0.26f * nose;
    const vec3 tip(0, -0.034f - 0.004f * nose, 0.1005f + 0.008f * nose);
    float d = Melt(face, Limb(p, {0, 0.012f, 0.0795f + 0.0025f * bridge}, tip, 0.007f, 0.0092f * size), 0.014f);
    d = Melt(d, Ball(p, tip, 0.0112f * size), 0.006f);
    // Only a strong bridge gets a bump. At 0.5 its radius is 0.0079.
    if (bridge > 0.3f) d = Melt(d, Ball(p, {0, -0.006f, 0.092f}, 0.0068f + 0.0022f * bridge), 0.012f);
    const vec3 nostril = tip + vec3(0.011f * size, -0.003f, -0.0095f);
    return Melt(d, Egg(p, nostril, vec3(0.0078f, 0.0072f, 0.01f) * size), 0.006f);
}

// The result is added to the distance, which moves the surface inwards and makes grooves. The
// depth factor is 0.0004 just above age 0.5 and 0.0024 at age 1.
float Form::Wrinkles(vec3 p) const {
    if (who.body.age <= 0.5f || p.z < 0) return 0;
    const float byMouth = Smooth(0.0065f, 0, Limb(p, {0.019f, -0.036f, 0.088f}, {0.034f, -0.066f, 0.076f}, 0, 0));
    const float belowEye = Smooth(0.0045f, 0, Limb(p, {0.020f, -0.0225f, 0.084f}, {0.042f, -0.020f, 0.072f}, 0, 0));
    const float forehead = Smooth(0.040f, 0.050f, p.y) * Smooth(0.072f, 0.062f, p.y) * Smooth(0.055f, 0.035f, p.x);
    // Furrows lie where the sine crosses zero, about 0.0095 apart. The square of x bends them down
    // towards the temples: 0.0027 lower at x 0.03.
    const float furrows = Smooth(0.35f, 0, std::abs(std::sin((p.y + 3 * p.x * p.x) * 330)));
    return 0.004f * (who.body.age - 0.4f) * (byMouth + 0.7f * belowEye + 0.5f * forehead * furrows);
}

float Form::Ear(vec3 p) const {
    const float size = (who.body.woman ? 0.84f : 1) + 0.08f * who.face.ears;
    const float lean = 0.42f + 0.12f * who.face.ears;
    // Moves the point into the ear's own space, turned by the lean, so that shell and hollow stay
    // aligned whatever the ears' size.
    p = glm::angleAxis(lean, Axis::Up) * (p - vec3(0.080f + 0.003f * who.face.wide, -0.008f, -0.010f));
    const float shell = Egg(p, {0, 0, -0.006f}, vec3(0.0085f, 0.030f, 0.0195f) * size);
    return Carve(shell, Egg(p, {0.0095f, 0.004f, -0.004f}, vec3(0.0085f, 0.019f, 0.011f) * size), 0.005f);
}

float Form::FaceAndThroat(vec3 p) const {
    const float radius = (who.body.woman ? 0.042f : 0.0555f) + who.body.build * 0.005f;
    // The throat reaches down to y -0.205, which a head size of 1.22 puts near 1.40 in the body's
    // space. That is well inside the torso's neck, so no gap shows.
    return Melt(Face(p), Limb(p, {0, -0.060f, -0.016f}, {0, -0.205f, -0.026f}, radius, radius + 0.006f), 0.022f);
}

}  // namespace content::people
