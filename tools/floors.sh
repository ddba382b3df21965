#!/usr/bin/env bash
# Refuses every include that goes against the arrows of the house. floors.txt says which those are.
set -euo pipefail
cd "$(dirname "$0")/.."

grep -rE --include='*.h' --include='*.cpp' '^#include "' app content engine game server |
    sed -E 's/:#include "([^"]*)".*/ \1/' | awk '
    function part(path, n, parts) { split(path, parts, "/"); return parts[n] }
    function refuse(why) { print $1 " includes " $2 ": " why; failed = 1 }

    FILENAME == "tools/floors.txt" {
        sub(/ *#.*/, "")
        if ($1 == "floor") { ++height; for (i = 2; i <= NF; ++i) floorOf[$i] = height }
        if ($1 == "uses") for (i = 2; i <= NF; ++i) uses[$2 " " $i] = 1
        if ($1 == "except") unused[$2 " " $3] = excepted[$2 " " $3] = 1
        next
    }
    { from = part($1, 1); to = part($2, 1) }
    ($1 " " $2) in excepted && !($1 ~ /\.h$/ && to == "game") { delete unused[$1 " " $2]; next }
    from == "game" && !(part($1, 2) in floorOf) { refuse("its folder stands on no floor"); next }
    from == "game" && to == "game" {
        if (floorOf[part($2, 2)] > floorOf[part($1, 2)]) refuse("that is upwards; use an event or a small interface")
        next
    }
    !((from " " to) in uses || (from " " to "/" part($2, 2)) in uses || (from " " $2) in uses) {
        refuse(from " does not use that")
    }
    END {
        for (pair in unused) { print "tools/floors.txt excepts what is gone: " pair; failed = 1 }
        exit failed
    }' tools/floors.txt - >&2
