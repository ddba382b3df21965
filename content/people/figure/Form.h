// The body below the clothes, as distance fields: the right half of somebody 1.80 m tall, the arm held away.
#pragma once

#include "content/people/figure/Clay.h"
#include "content/people/figure/Person.h"

namespace content::people {

inline constexpr float ModelledHeight = 1.8f;
inline constexpr float ArmAngle = 0.70f;  // radians from hanging: more or less than this makes bad armpits
inline const vec3 DownTheArm(std::sin(ArmAngle), -std::cos(ArmAngle), 0);
inline const vec3 BackOfHand(std::cos(ArmAngle), std::sin(ArmAngle), 0);

struct Form {
    explicit Form(const Person& person);

    float Torso(vec3 p) const;
    float Arm(vec3 p) const;
    float Leg(vec3 p) const;
    float Hand(vec3 p) const;
    float FromShoulder(vec3 p) const { return glm::dot(p - shoulder, DownTheArm); }

    // The hand's own space: x down the fingers from the wrist, y out of its back, z towards the thumb.
    vec3 ToHand(vec3 p) const;
    vec3 FromHand(vec3 p) const;
    static float Palm(vec3 p);
    static float Finger(vec3 p, int finger);
    static float Thumb(vec3 p);

    // The head's own space: the origin lies between the eyes, the chin at -0.118, the crown at 0.128.
    vec3 EyeCentre() const { return {0.033f, -0.0005f, 0.069f - 0.0006f * who.face.eye}; }
    float Skull(vec3 p) const;
    float Face(vec3 p) const;
    float FaceAndThroat(vec3 p) const;

    const Person& who;
    float scale;  // from the modelled height to the true one
    float girth, breadth, handSize, headSize;
    vec3 shoulder, elbow, wrist;
    static constexpr vec3 hip{0.090f, 0.915f, 0}, knee{0.096f, 0.50f, 0.008f}, ankle{0.102f, 0.085f, -0.022f};
    static constexpr vec3 toes{0.106f, 0.030f, 0.115f}, eyes{0, 1.652f, 0.010f};

private:
    float Seat(vec3 p) const;
    float WithNose(float face, vec3 p) const;
    float Wrinkles(vec3 p) const;
    float Ear(vec3 p) const;
};

}  // namespace content::people
