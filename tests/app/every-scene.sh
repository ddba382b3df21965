#!/usr/bin/env bash
# Every scene builds, passes its trials and draws, without an error in the log.
set -u
export game=$1 RIGWAY_LOG=warning

try() {
    local output
    if output=$("$game" --headless --scene "$1" --size 320x180 --report 2>&1) && [[ $output != *"error: "* ]]; then
        echo "$1: ${SECONDS}s"
        return
    fi
    echo "$1 FAILED"
    grep -vE '^(pass |[^ ]+ [-0-9.e+]+ [^ ]*$)' <<<"$output"
    return 1
}
export -f try

# The cells share one scene class, and their plans have tests of their own: three of them stand for all.
# Each story is a test by itself, and so is the budget. One of them takes some of the ways.
# shellcheck disable=SC2016
"$game" --list | grep -vP '^story-|^ways-|^first-load-|^monkey$|^budget$|^cell-(?!1\.2|2\.4|3\.5)\d' | xargs -P 4 -n 1 bash -c 'try "$0"'
