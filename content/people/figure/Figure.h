// A whole person as one mesh, standing with the arms held away.
#pragma once

#include "content/people/figure/Form.h"

namespace content::people {

enum class Detail {
    Far,       // some 700 triangles
    Near,      // some 5500
    Portrait,  // some 45 000
    Bust,      // a portrait without legs and hands
};

// The points of the upper lids have this as their uv.x. Their uv.y is the share of a blink's turn that shuts them.
inline constexpr float OnLid = -8;
inline constexpr float BlinkAngle = 1;  // radians

Mesh BuildFigure(const Person& person, Detail detail, const Expression& expression);
inline Expression EverydayLook(const Person& person) { return {.smile = person.face.smile}; }

// Its pieces

// Gives what a piece needs at one level of detail.
struct Fineness {
    template <class T>
    T Choose(T far, T near, T portrait) const {
        return IsFar() ? far : IsPortrait() ? portrait : near;
    }
    int Triangles(int far, int near) const { return Choose(far, near, near * 9); }
    bool IsFar() const { return detail == Detail::Far; }
    bool IsPortrait() const { return detail >= Detail::Portrait; }

    Detail detail;
};

void AddClothes(Mesh& mesh, const Form& form, Fineness fineness);

// These lie in the head's space.
void AddHair(Mesh& mesh, const Form& form, Fineness fineness);
void AddBeard(Mesh& mesh, const Form& form, Fineness fineness);
void AddHatAndGlasses(Mesh& mesh, const Form& form, Fineness fineness);
void AddEyesAndMouth(Mesh& mesh, const Form& form, Fineness fineness, const Expression& expression);

}  // namespace content::people
