namespace Veltra.Framework;

/// <summary>A record that the <see cref="SettingManager"/> keeps. Its fields are stored, except those marked as not serialized.</summary>
public interface ISetting
{
    /// <summary>Called once, after the setting was loaded or made.</summary>
    void Initialize();
}
