using System.Collections.Generic;

namespace Engine;

/// <summary>Gives the volume beside it a profile with these settings.</summary>
public sealed class PictureLook : ScriptComponent
{
    public List<PostSetting> settings = [];

    protected override void CreateStep()
    {
        var profile = DataAsset.Create<PostProfile>();
        foreach (var setting in settings) profile.Add(setting);
        Object.Get<PostVolume>()!.SharedProfile = profile;
    }
}
