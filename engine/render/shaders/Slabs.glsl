/// A factor of the colour of a pavement; whole numbers of `place` are its joints.
float Slabs(vec2 place) {
    vec2 fromMiddle = abs(fract(place) - 0.5), pixel = fwidth(place);
    float joint = max(Ramp(0.48 - pixel.x, 0.5, fromMiddle.x), Ramp(0.485 - pixel.y, 0.5, fromMiddle.y));
    float sharp = Ramp(0.5, 0.1, max(pixel.x, pixel.y));
    return (1.0 + 0.12 * (Hash(floor(place)) - 0.5) * sharp) * (1.0 - 0.32 * joint * sharp);
}
