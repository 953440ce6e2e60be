namespace Engine.Scenes;

/// <summary>A settings record that stands in a scene beside its objects. It takes effect before they come to life.</summary>
public interface ISceneSettings
{
    void Apply(Scene scene);
}
