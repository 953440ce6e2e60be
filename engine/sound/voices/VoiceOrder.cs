namespace Engine;

/// <summary>A command from the main thread to a voice. The mixer applies it at the start of a block.</summary>
readonly record struct VoiceOrder(Voice Voice, VoiceOrder.Kind What, float Volume, float Seconds)
{
    public enum Kind : byte { Play, Volume, Pause, Resume, Stop }
}
