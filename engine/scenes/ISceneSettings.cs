namespace Engine.Scenes;

/// <summary>A settings record that stands in a scene beside its objects. It is applied before their creation steps.</summary>
public interface ISceneSettings
{
    void Apply(Scene scene);
}
