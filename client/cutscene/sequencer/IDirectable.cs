using System.Collections.Generic;
using Engine;

namespace Reel;

/// <summary>What is on the timeline of a cutscene: its groups, tracks and clips.</summary>
public interface IDirectable
{
    IDirector? root { get; }
    IDirectable? parent { get; }
    IEnumerable<IDirectable> children { get; }

    /// <summary>The object that it acts on.</summary>
    SceneObject? actor { get; }

    string name { get; }
    bool isActive { get; }

    /// <summary>Whether it takes part in a play with these tags.</summary>
    bool isActiveParam(CutsceneTags? tags);

    bool isCollapsed { get; }
    bool isLocked { get; }
    Vector3 flip { get; }
    float startTime { get; }
    float endTime { get; }
    float blendIn { get; }
    float blendOut { get; }

    void Validate(IDirector root, IDirectable? parent);

    /// <summary>Called when a play begins. False keeps it out of that play.</summary>
    bool Initialize();

    /// <summary>The time passes its start.</summary>
    void Enter();

    /// <summary>The time passes its end.</summary>
    void Exit();

    /// <summary>Both times count from its start.</summary>
    void Update(float time, float previousTime);

    /// <summary>The time goes back over its end.</summary>
    void ReverseEnter();

    /// <summary>The time goes back over its start.</summary>
    void Reverse();

    void RootEnabled();
    void RootUpdated(float time, float previousTime);
    void RootDisabled();

    /// <summary>The play ended between its start and its end, and neither <see cref="Exit"/> nor <see cref="Reverse"/> is called.</summary>
    void Interrupt();

    Vector3 TransformPoint(Vector3 point, TransformSpace space);
    Vector3 InverseTransformPoint(Vector3 point, TransformSpace space);

    /// <summary>The transform whose local space is meant; null for the world's.</summary>
    Transform? GetSpaceTransform(TransformSpace space);

    Vector3 ActorPositionInSpace(TransformSpace space);
}
