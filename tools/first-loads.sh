#!/usr/bin/env bash
# Has a newcomer, who sees late and steers as thumbs do, found his company in every city and bring his first load home,
# by wheel and by arrows, on all cores. Tells whom or what he touched on the way, and how many came home without that.
#
#   tools/first-loads.sh                   from all 74 cities
#   tools/first-loads.sh 7 Bern Istanbul   from two, with another seed
set -euo pipefail
source "$(dirname "$0")/build.sh"
cd "$root"
export seed=${1:-1} folder=build/first-loads
homes=("${@:2}")
scenes=$(./play --headless --list)  # builds it, too
[ ${#homes[@]} != 0 ] || mapfile -t homes < <(sed -n 's/^first-load-wheel-//p' <<<"$scenes")
rm -rf "$folder" && mkdir -p "$folder"

drive() { # HOME CONTROL
    build/release/bin/rigway --headless --scene "first-load-$2-$1" --seed "$seed" >"$folder/$1-$2.txt" \
        2>"$folder/$1-$2.log" || true
    # One that never came to the road has no line.
    grep -qP "^$1\t" "$folder/$1-$2.txt" ||
        printf '%s\t%s\t0\t0\t%s\n' "$1" "$2" "$(tail -qn 1 "$folder/$1-$2".{log,txt} | tail -n 1)" >>"$folder/$1-$2.txt"
}
export -f drive
for home in "${homes[@]}"; do printf '%s\n' "$home wheel" "$home arrows"; done |
    xargs -P "$(nproc)" -L 1 bash -c 'drive "$0" "$1"'

# FirstLoads.cpp names the columns of its lines.
cat "$folder"/*.txt | grep -P '^\w+\t(wheel|arrows)\t' | awk -F '\t' '
    {
        told = $5 == "paid" ? "" : "**" $5 "**"
        for (i = 6; i <= NF; ++i) told = told (told == "" ? "" : "; ") $i
        homes[$1]; tale[$1, $2] = told == "" ? "clean" : told
        ++drives[$2]; paid[$2] += $5 == "paid"; clean[$2] += told == ""
    }
    END {
        print "| Home | by wheel | by arrows |\n|---|---|---|"
        for (home in homes) print "| " home " | " tale[home, "wheel"] " | " tale[home, "arrows"] " |" | "sort"
        close("sort")
        for (control in drives)
            printf "\nBy %s %d of %d were paid, %d without a touch.", control, paid[control], drives[control], clean[control]
        print ""
    }'
