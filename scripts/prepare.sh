# Read by play, test and bench: answers --help, installs what the machine lacks, knows the screen, builds.

# the help is the comment at the head of the command
case "${1:-}" in
  -h | --help)
    sed -n '2,/^[^#]/s/^# \{0,1\}//p' "$0"
    exit
    ;;
esac

cd "$(dirname "${BASH_SOURCE[0]}")/.."
PATH=$PATH:/usr/sbin:/sbin

# without these the C library hands memory back between frames, which costs a software renderer up to 6 % of its speed
export MALLOC_TRIM_THRESHOLD_=2000000000 MALLOC_MMAP_THRESHOLD_=2000000000 MALLOC_TOP_PAD_=67108864
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

command -v dotnet > /dev/null || { echo "Roraz needs the .NET SDK 10 or later: https://dot.net" >&2; exit 1; }

# need FILE PACKAGE...: the system packages to install when no library or program of that name is there
missing=()
need() {
  command -v "$1" > /dev/null || ldconfig -p 2> /dev/null | grep "$1" > /dev/null || ls /usr/share/fonts/truetype/"$1" > /dev/null 2>&1 || missing+=("${@:2}")
}

install_missing() {
  [ ${#missing[@]} = 0 ] && return
  local line="apt-get install -y --no-install-recommends ${missing[*]}" root=()
  if ! command -v apt-get > /dev/null; then
    echo "Please install these packages (here by their Debian names): ${missing[*]}" >&2
    exit 1
  fi
  [ "$(id -u)" = 0 ] || root=(sudo -n)
  echo "Installing ${missing[*]} …" >&2
  local told
  told=$(mktemp)
  if ! { "${root[@]}" apt-get update -qq && DEBIAN_FRONTEND=noninteractive "${root[@]}" $line -qq; } > "$told" 2>&1; then
    tail -n 3 "$told" >&2
    echo "Please run:  sudo $line" >&2
    exit 1
  fi
  rm -f "$told"
}

if [ "$(uname)" = Linux ]; then # other systems bring all this
  need libGL.so.1 libgl1 libgl1-mesa-dri
  need libX11.so.6 libx11-6
  need libXrandr.so.2 libxrandr2
  need libXinerama.so.1 libxinerama1
  need libXcursor.so.1 libxcursor1
  need libXi.so.6 libxi6
  need libasound.so.2 libasound2-dev # several packages provide libasound2 in newer releases, and apt would take none
  # found only where Debian keeps it; elsewhere the game does with other fonts
  if command -v apt-get > /dev/null; then need nanum fonts-nanum; fi
fi

virtual=no
if [ -z "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ] && [ "$(uname)" = Linux ]; then
  virtual=yes
  need Xvfb xvfb
  need xauth xauth
fi

# on_screen COMMAND...: on the display, or on a virtual one
on_screen() {
  local -x MALLOC_ARENA_MAX=1 # with a heap for each thread, the C library keeps for ever what the workers of a scene have freed
  # with -noreset it does not begin anew, and refuse a window, whenever the last one has been closed
  if [ $virtual = yes ]; then xvfb-run -a -n "${screen:-99}" -s "-screen 0 2200x4000x24 -noreset" "$@"; else "$@"; fi
}

# build CONFIGURATION [PROJECT]: that program with what it needs, otherwise everything
build() {
  install_missing
  # only the card summon needs this one, and says so itself
  [ "$(uname)" != Linux ] || (missing=(); need libgtk-3.so.0 libgtk-3-0; install_missing) || echo "Without it, everything works except summoning with cards." >&2
  dotnet build -v q -c "$1" "${2:-Roraz.slnx}"
}
