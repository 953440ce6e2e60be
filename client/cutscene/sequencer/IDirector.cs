using System.Collections.Generic;
using Engine;

namespace Reel;

/// <summary>The cutscene, as its groups, tracks and clips see it.</summary>
public interface IDirector
{
    /// <summary>The cutscene's object.</summary>
    SceneObject context { get; }

    float length { get; }
    float currentTime { get; set; }
    float previousTime { get; }
    float playbackSpeed { get; set; }
    bool isActive { get; }
    bool isPaused { get; }
    bool isReSampleFrame { get; }

    /// <summary>Whether the cutscene plays mirrored, for an actor on the other side.</summary>
    bool isFlip { get; }

    IEnumerable<SceneObject> GetAffectedActors();
    bool Play();
    void Pause();
    void Stop();
    void Sample(float time);
    void ReSample();
    void Validate();
    void SendGlobalMessage(string message, object? value);
}
