using Engine;
using Engine.UI;

namespace KZ;

/// <summary>The parts of one of the HUD's skill buttons.</summary>
public sealed class UIInternalSkillIconCell : ScriptComponent
{
    public Button btn = null!;
    public Image skillIcon = null!;

    /// <summary>Seen while the button has no skill.</summary>
    public SceneObject noneSkillIcon = null!;

    public SceneObject selected = null!;

    /// <summary>Not used: always hidden.</summary>
    public SceneObject actived = null!;

    /// <summary>The skill's name while it can be used, and while it can't.</summary>
    public Label skillNameLight = null!, skillNameDark = null!;

    /// <summary>The reason why the skill can't be used, and the object that covers its icon then.</summary>
    public Label invalidText = null!;
    public SceneObject invalidObject = null!;
}
