namespace Engine.Scenes;

/// <summary>A settings record that a scene contains beside its objects. It is applied before their creation steps.</summary>
public interface ISceneSettings
{
    void Apply(Scene scene);
}
