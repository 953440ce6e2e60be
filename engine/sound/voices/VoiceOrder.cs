namespace Engine;

/// <summary>What the main thread wants of a voice. The mixer takes it at the start of a block.</summary>
readonly record struct VoiceOrder(Voice Voice, VoiceOrder.Kind What, float Volume, float Seconds)
{
    public enum Kind : byte { Play, Volume, Pause, Resume, Stop }
}
