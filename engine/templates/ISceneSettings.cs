using Engine.Scenes;

namespace Engine;

/// <summary>A record of settings that stands beside the objects of a scene file.</summary>
public interface ISceneSettings
{
    /// <summary>Called when the scene is entered, before anything in it comes to life.</summary>
    void Apply(Scene scene);
}
