# Sourced by play, test and workbench. Prints their help, installs what the machine lacks, and defines "build" and
# "with_display".

# the help is the comment at the top of the command
for argument in "$@"; do
  case $argument in
    -h | --help)
      sed -n '2,/^[^#]/s/^# \{0,1\}//p' "$0"
      exit
      ;;
  esac
done

cd "$(dirname "${BASH_SOURCE[0]}")/.."
PATH=$PATH:/usr/sbin:/sbin

# otherwise the C library returns memory to the system between frames, which costs a software renderer up to 6 % speed
export MALLOC_TRIM_THRESHOLD_=2000000000 MALLOC_MMAP_THRESHOLD_=2000000000 MALLOC_TOP_PAD_=67108864
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1

command -v dotnet > /dev/null || { echo "Roraz needs the .NET SDK 10 or later: https://dot.net" >&2; exit 1; }

# require NAME PACKAGE...: marks the Debian packages for installation if there is no program, library or font NAME
missing_packages=()
require() {
  command -v "$1" > /dev/null ||
    ldconfig -p 2> /dev/null | grep "$1" > /dev/null ||
    ls /usr/share/fonts/truetype/"$1" > /dev/null 2>&1 ||
    missing_packages+=("${@:2}")
}

install_missing() {
  [ ${#missing_packages[@]} = 0 ] && return
  if ! command -v apt-get > /dev/null; then
    echo "Please install these packages (here by their Debian names): ${missing_packages[*]}" >&2
    exit 1
  fi
  local install="apt-get install -y --no-install-recommends ${missing_packages[*]}" as_root=() output
  [ "$(id -u)" = 0 ] || as_root=(sudo -n)
  echo "Installing ${missing_packages[*]} …" >&2
  if ! output=$({ "${as_root[@]}" apt-get update -qq &&
    DEBIAN_FRONTEND=noninteractive "${as_root[@]}" $install -qq; } 2>&1); then
    tail -n 3 <<< "$output" >&2
    echo "Please run:  sudo $install" >&2
    exit 1
  fi
  missing_packages=()
}

virtual_display=no
if [ "$(uname)" = Linux ]; then # other systems include all this
  require libGL.so.1 libgl1 libgl1-mesa-dri
  require libX11.so.6 libx11-6
  require libXrandr.so.2 libxrandr2
  require libXinerama.so.1 libxinerama1
  require libXcursor.so.1 libxcursor1
  require libXi.so.6 libxi6
  # not libasound2: in newer releases several packages provide it, and apt would choose none
  require libasound.so.2 libasound2-dev
  # only Debian and its relatives have the font where "require" looks; elsewhere the game uses the fonts that it finds
  if command -v apt-get > /dev/null; then require nanum fonts-nanum; fi
  if [ -z "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ]; then
    virtual_display=yes
    require Xvfb xvfb
    require xauth xauth
  fi
fi

# with_display COMMAND...: runs it on the display, or on a virtual one if there is none
with_display() {
  # with one heap per thread, much of what a scene's workers have freed would not return to the system
  local -x MALLOC_ARENA_MAX=1
  if [ $virtual_display = yes ]; then
    # without -noreset, the display resets whenever its last window closes, and refuses the next one meanwhile
    xvfb-run -a -s "-screen 0 2200x4000x24 -noreset" "$@"
  else
    "$@"
  fi
}

# build CONFIGURATION [PROJECT]: builds the project and what it depends on, or everything
build() {
  install_missing
  # only scanning cards needs these libraries
  if [ "$(uname)" = Linux ]; then
    require libgtk-3.so.0 libgtk-3-0
    require libatomic.so.1 libatomic1
    (install_missing) || echo "Without them, everything but the scanning of cards works." >&2
  fi
  dotnet build -v q -c "$1" "${2:-Roraz.slnx}"
}
