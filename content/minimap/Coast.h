// The line between land and water for pictures that cover the whole world. The table of heights knows it in steps of
// 250 m, which would show as a staircase.
#pragma once

#include "content/kit/Numbers.h"

namespace content::minimap {

class Coast {
public:
    Coast();

    /// Metres inland, negative in the water; good to some hundred metres. uv (0, 0) is the world's north-west corner.
    float Inland(vec2 uv) const;
    /// Metres.
    float Depth(vec2 uv) const { return ValueAt(depths, uv); }

private:
    static float ValueAt(const std::vector<float>& table, vec2 uv);

    std::vector<float> land, depths;  // on the points of the table of heights
};

}  // namespace content::minimap
