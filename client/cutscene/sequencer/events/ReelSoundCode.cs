namespace Reel.ActionClips;

/// <summary>What a cutscene asks its actor to do with a sound.</summary>
enum ReelSoundCode { Play = 1, Pause, Resume, Stop }
