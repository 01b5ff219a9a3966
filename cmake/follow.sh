# follow <log> <what is done> <command ...>: runs the command, with its output in the log. A terminal shows the
# counter with which each line of ninja or ctest begins.
follow() {
    log=$1 doing=$2
    shift 2
    if [ ! -t 1 ]; then
        echo "$doing."
        "$@" >"$log" 2>&1
        return
    fi
    { "$@" 2>&1 && echo "All is done."; } | tee "$log" |
        sed -un "s|^ *\[\{0,1\}\([0-9]\{1,\}/[0-9]\{1,\}\).*|\1|p" |
        while read -r count; do printf '\r%s: %s ' "$doing" "$count"; done
    printf '\r\033[K'
    [ "$(tail -n 1 "$log")" = "All is done." ]
}
