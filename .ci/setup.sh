# Sourced by the commands at the root: gets the machine ready and offers what they share.

shopt -s extglob globstar
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
export DOTNET_NOLOGO=1 DOTNET_CLI_TELEMETRY_OPTOUT=1

# install_packages PACKAGE...: installs them, or names the command that does.
install_packages() {
  local sudo=()
  echo "Installing" "$@" >&2
  ((EUID == 0)) || sudo=(sudo)
  local apt=("${sudo[@]}" env DEBIAN_FRONTEND=noninteractive apt-get -qq -o DPkg::Lock::Timeout=300)
  "${apt[@]}" update >&2 </dev/null || true # one unreachable source must not keep the others from being used
  "${apt[@]}" install -y --no-install-recommends "$@" >/dev/null </dev/null ||
    echo "Could not install them. Type: sudo apt-get update && sudo apt-get install" "$@" >&2
}

has_sdk() { dotnet --list-sdks 2>/dev/null | grep -q '^10\.'; }

# Every folder may name the system packages it needs in a debian.txt, one a line.
install_missing() {
  local wanted missing
  local -x LC_ALL=C # what [a-z] matches depends on the locale: in Turkish it lacks "i"
  wanted=$(find "$root" -maxdepth 3 -name debian.txt -exec grep -hoE '^[a-z0-9][a-z0-9.+-]*' {} + | sort -u)
  if ! command -v dpkg-query >/dev/null; then
    has_sdk || { echo "The .NET SDK 10 is missing." >&2; exit 1; }
    echo "This system has no apt-get. Needed are the counterparts of:" $wanted >&2
    return
  fi
  has_sdk || install_packages dotnet-sdk-10.0
  has_sdk || exit 1
  missing=$(comm -23 <(echo "$wanted") \
    <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' $wanted 2>/dev/null | sed -n 's/^installed //p' | sort -u))
  [[ ! $missing ]] || install_packages $missing
}
install_missing

# refresh FILE COMMAND PATH...: runs the command that makes the file, unless nothing below the paths is newer.
# The file then carries the time of the start, so that a change made meanwhile is noticed.
refresh() {
  local file=$1 command=$2
  shift 2
  [[ ! -e $file || $(find "$@" -newer "$file" -print -quit) ]] || return 0
  mkdir -p "$root/out"
  touch "$root/out/started"
  $command && touch -r "$root/out/started" "$file"
}

# build PROJECT...: builds these, or everything.
build() {
  local targets="$*" sources=("$root"/!(out|sample|docs|play|test|bench|*.md))
  # Only a build of everything includes the programs that make the sample's content.
  [[ $targets ]] || sources+=("$root"/sample/**/*.cs?(proj))
  run_build() {
    dotnet build "$root/Game.slnx" -c Release -v q --nologo -clp:NoSummary ${targets:+"-t:${targets// /;}"}
  }
  refresh "$root/out/built${targets:+-${targets// /-}}" run_build "${sources[@]}"
}
