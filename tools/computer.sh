# Shared by all scripts here: finds the .NET SDK, brings missing system libraries, and says in a sentence what stands in the way.

export DOTNET_CLI_UI_LANGUAGE=en DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_SKIP_FIRST_TIME_EXPERIENCE=1

say() { printf '%s\n' "$*" >&2; }

# Leaves the SDK's program in $dotnet. Where there is none, its makers' script puts one into the user's own folder.
find_sdk() {
  seek_sdk && return
  if [ -e ~/.dotnet-10 ]; then
    say "The folder ~/.dotnet-10 holds no .NET 10 SDK that works here. Move it away and start again."
    exit 1
  fi
  command -v curl wget >/dev/null || { bring curl; command -v curl >/dev/null || exit 1; }
  fetched=$(mktemp -d ~/.dotnet-10.XXXXXX) || exit 1
  [ "$(df -Pk "$fetched" | awk 'END { print $4 }')" -gt 3000000 ] || disk_full

  say "Fetching the .NET 10 SDK, which builds the game: about 250 MB ..."
  # The makers' script is silent for minutes. What has come shows that it lives; what is unpacked lies in folders of its own and is not counted (-S).
  while sleep 1 && [ -d "$fetched" ]; do printf '%s MB\r' "$(du -Sms "$fetched" 2>/dev/null | cut -f 1)" >&2; done &
  # An SDK takes its place when it is whole and runs: half of one would stop all later starts.
  {
    load https://dot.net/v1/dotnet-install.sh >"$fetched/install" &&
      # A school's or hotel's network may have answered with a page of its own.
      head -n 1 "$fetched/install" | grep '^#!' &&
      TMPDIR=$fetched bash "$fetched/install" --channel 10.0 --install-dir "$fetched/sdk" --no-path &&
      "$fetched/sdk/dotnet" --list-sdks && mv "$fetched/sdk" ~/.dotnet-10
  } >/dev/null 2>"$log"
  rm -rf "$fetched"
  seek_sdk && return
  grep . "$log" | tail -n 6 >&2
  say "The .NET 10 SDK could not be fetched. Check the network connection and start again,"
  say "or install it from https://dotnet.microsoft.com/download/dotnet/10.0"
  exit 1
}

load() {
  if command -v curl >/dev/null; then curl -fsSL --proto =https --connect-timeout 20 "$1"; else wget -nv -O - -T 20 -t 2 "$1"; fi
}

seek_sdk() {
  local place root
  for place in dotnet "${DOTNET_ROOT:-/none}/dotnet" ~/.dotnet/dotnet ~/.dotnet-10/dotnet \
      /usr/share/dotnet/dotnet /usr/lib/dotnet/dotnet /usr/local/share/dotnet/dotnet /snap/bin/dotnet; do
    # It answers "10.0.401 [/usr/share/dotnet/sdk]", a line for each.
    root=$("$place" --list-sdks 2>/dev/null | sed -nE 's|^10\.[0-9.]+ \[(.*)/sdk\]$|\1|p' | tail -n 1)
    if [ -n "$root" ]; then
      dotnet=$root/dotnet
      export DOTNET_ROOT=$root
      return
    fi
  done
  return 1
}

# Brings what is missing of: curl, screen (Xvfb), mouse (xdotool), speaker (PulseAudio), desktop (Openbox), and always the libraries of window, sound and fonts.
bring() {
  [ "$(uname)" = Linux ] || return 0
  local have missing=() want
  have=$( (ldconfig -p || /sbin/ldconfig -p) 2>/dev/null)
  library() { case $have in *"$1"*) ;; *) missing+=("$2") ;; esac }
  library libicuuc.so 'libicu[0-9]+'
  library libX11.so.6 libx11-6
  library libXi.so.6 libxi6
  library libXcursor.so.1 libxcursor1
  library libGL.so.1 libgl1
  library libasound.so.2 'libasound2(t64)?'
  library libfontconfig.so.1 libfontconfig1
  # Chinese names are drawn with the system's fonts.
  [ -n "$(find /usr/share/fonts /usr/local/share/fonts ~/.fonts ~/.local/share/fonts \
      \( -iname '*fallback*' -o -iname '*cjk*' -o -iname 'wqy*' -o -iname 'uming*' -o -iname 'ukai*' \) -print -quit 2>/dev/null)" ] ||
    missing+=(fonts-droid-fallback)
  for want; do
    case $want in
      curl) command -v curl >/dev/null || missing+=(curl ca-certificates) ;;
      screen) command -v Xvfb >/dev/null || missing+=(xvfb) ;;
      mouse) command -v xdotool >/dev/null || missing+=(xdotool) ;;
      speaker) command -v pulseaudio >/dev/null || missing+=(pulseaudio) ;;
      desktop) command -v openbox >/dev/null || missing+=(openbox) ;;
    esac
  done
  [ ${#missing[@]} -eq 0 ] && return 0

  if ! command -v apt-get >/dev/null; then
    say "These system packages seem to be missing (by their names in Debian): ${missing[*]}. Install them if the game does not start."
    return
  fi
  local root=() names=() pattern name
  if [ "$(id -u)" -ne 0 ]; then root=(sudo -n); fi
  local may=yes
  "${root[@]}" true 2>/dev/null || may=
  [ -z "$may" ] || apt update || say "apt could not read its package lists: $(grep -m 1 '^E:' "$log")"
  # Some packages carry a number or an ending that differs from release to release.
  for pattern in "${missing[@]}"; do
    name=$(apt-cache search --names-only "^$pattern\$" 2>/dev/null | awk '{ print $1 }' | sort -V | tail -n 1)
    names+=("${name:-${pattern%%[\[(]*}}")
  done
  if [ -z "$may" ]; then
    say "Some system packages are missing. Install them with: sudo apt-get install ${names[*]}"
    return
  fi
  say "Installing ${names[*]} ..."
  apt install -y --no-install-recommends "${names[@]}" || say "apt could not install them: $(grep -m 1 '^E:' "$log")"
}

# A new computer often updates itself: apt would rather fail than wait for that.
apt() {
  until "${root[@]}" env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -qq "$@" </dev/null >/dev/null 2>"$log"; do
    grep -q '^E: Could not get lock' "$log" || return
    say "Waiting for another installation on this computer ..."
    sleep 15
  done
}

# Runs a build; on failure names the cause and what to do, and ends.
build() {
  if "$dotnet" "$@" -v:q -nologo </dev/null >"$log" 2>&1; then return; fi
  if grep -qi 'no space left' "$log"; then disk_full
  elif grep -qE 'NU1301|NU1101|Unable to load the service index|No such host|Name or service not known' "$log"; then
    say "The libraries could not be fetched from nuget.org. The first build needs a network connection: check it and start again."
  else
    { grep -E 'error' "$log" || tail -n 20 "$log"; } | sort -u | head -n 30 >&2
    say "The build failed."
  fi
  exit 1
}

# A virtual screen for computers without a display; ended with the script.
open_screen() {
  local number
  number=$(mktemp)
  # In a session of its own: Ctrl+C must not take the screen from a game that still saves.
  setsid Xvfb -displayfd 7 -screen 0 1280x800x24 -nolisten tcp 7>"$number" </dev/null >/dev/null 2>&1 &
  screen=$!
  for _ in $(seq 100); do [ -s "$number" ] && break; kill -0 "$screen" 2>/dev/null || break; sleep 0.05; done
  DISPLAY=:$(cat "$number")
  export DISPLAY
  rm -f "$number"
  [ "$DISPLAY" != : ] || { say "There is no display, and the virtual screen (Xvfb) did not start."; exit 1; }
}

disk_full() {
  say "The disk is too full. Make room for 3 GB and start again."
  exit 1
}

log=$(mktemp) || disk_full
screen=
fetched=
tidy() { rm -rf "$log" "$fetched"; [ -z "$screen" ] || kill "$screen" 2>/dev/null; }
trap tidy EXIT
