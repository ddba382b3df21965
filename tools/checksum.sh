#!/usr/bin/env bash
# checksum.sh FILE.pch FACT...: writes FILE.pch.sum, which covers the facts and all of our headers that went into it.
set -euo pipefail
root=$(cd "$(dirname "$0")/.." && pwd)
{
    echo "${@:2}"
    tr -s ' \\' '\n' <"$1.d" | grep -E "^$root/.*\.h$" | xargs cat
} | sha256sum >"$1.sum"
