using System.Collections.Generic;
using Engine;

namespace KZ;

/// <summary>Plays the music of a level. It is in the level's scene and keeps the level's and the battle's bank loaded.</summary>
public sealed class KZWwiseEventManager : SingletonMono<KZWwiseEventManager>
{
    /// <summary>The banks that this component has loaded. A second manager has none, so it unloads none.</summary>
    readonly List<string> _banks = [];

    /// <summary>All music is posted on this object, so that the pause and stop events reach it.</summary>
    SceneObject? _root;

    /// <summary>Null while the level's music hasn't been started.</summary>
    string? _levelEventName;

    /// <summary>The battle whose music plays, or null.</summary>
    SDLevelBattle? _sdLevelBattle;

    /// <summary>Starts the level's music, or resumes it if it was started before.</summary>
    public void PlayMainBGM()
    {
        StopBattleEvent();
        if (_levelEventName is null) _levelEventName = Post("Level_BGM");
        else Post("Level_BGM_Resume");
    }

    /// <summary>Pauses the level's music and starts the battle's, unless one plays already.</summary>
    public void PlayBattleBGM(SDLevelBattle battle)
    {
        Post("Level_BGM_Pause");
        if (_sdLevelBattle is not null) return;
        _sdLevelBattle = battle;
        Post(battle.WwisePlayEvent);
    }

    public void StopAllBGM()
    {
        if (_levelEventName is not null) WwiseHelper.Stop(_levelEventName, _root, 0);
        _levelEventName = null;
        StopBattleEvent();
    }

    protected override void OnInit()
    {
        _root = EngineUtils.AddChild(Object, null);
        _root.Name = "WwiseEvent";
        LoadBank("SoundBank_Level");
        LoadBank("SoundBank_Battle");
    }

    protected override void OnClear()
    {
        foreach (var bank in _banks) WwiseHelper.UnloadBank(bank);
    }

    void StopBattleEvent()
    {
        if (_sdLevelBattle is not null) Post(_sdLevelBattle.WwiseStopEvent);
        _sdLevelBattle = null;
    }

    /// <summary>Posts the event of a sound key and returns its name; null when the key has no row.</summary>
    string? Post(string key)
    {
        if (SDSound.GetElement(key).OrLog(key) is not { } row) return null;
        WwiseHelper.Play(row.EventName, _root, null);
        return row.EventName;
    }

    void LoadBank(string key)
    {
        if (SDSoundBank.GetElement(key).OrLog(key) is not { } row) return;
        if (WwiseHelper.LoadBank(row.SoundBankName, async: true) == SoundResult.Success) _banks.Add(row.SoundBankName);
    }
}
