using System;
using System.Collections.Generic;

namespace KZ;

/// <summary>
/// The hours and the weather of the level that is being played. The level's state ticks it, so both wait while a battle runs; only the
/// clock goes on.
/// </summary>
public sealed class KZLevelController : SingletonPtr<KZLevelController>
{
    public const string DAWN_HOUR_KEY = "DawnHour", DAWN_DURATION_KEY = "DawnDuration";
    public const string EVENING_HOUR_KEY = "EveningHour", EVENING_DURATION_KEY = "EveningDuration";

    const int HoursOfDay = 24;

    SDSceneLevel? _pSDLevelData;

    /// <summary>-1 until the settings have been read.</summary>
    int _iDawnHour = -1, _iEveningHour = -1;

    /// <summary>In seconds.</summary>
    int _iDawnDuration, _iEveningDuration;

    /// <summary>The hour up to which the light has followed the clock.</summary>
    int _iLastHour;

    /// <summary>The length of the change of light that is under way, and how much of it has passed; 0 without one.</summary>
    float _fChangeDuration, _fChangeDelta;

    string _sWeatherIds = "";
    readonly List<KZLevelWeather> _lCurLivingWeater = [];

    /// <summary>Called once with the result of the next battle in the level.</summary>
    public Action<bool>? finishBattleCallback { get; set; }

    /// <summary>Null outside a level.</summary>
    public SDSceneLevel? pSceneLevelData => _pSDLevelData;

    public void OnEnterLevel(SDSceneLevel level)
    {
        _pSDLevelData = level;
        InitLevelWeather(level);
    }

    public void OnExitLevel()
    {
        _pSDLevelData = null;
        finishBattleCallback = null;
        _lCurLivingWeater.Clear();
    }

    /// <summary>Sets the clock to the level's hour and begins its weather.</summary>
    public void InitLevelWeather(SDSceneLevel level)
    {
        // The clock has run since the start of the client.
        var passed = AppHelper.gameWorldZeroBasedHour % HoursOfDay;
        AppHelper.gameWorldZeroBaseOffset = (level.StartHour - passed + HoursOfDay) % HoursOfDay;
        _sWeatherIds = level.WeatherIDs;
        InitCircleWeather();
        InitDay();
    }

    public void TickLevel(float dt)
    {
        TickDay(dt);
        TickWeather(dt);
    }

    /// <summary>Calls the callback that waits for the battle's result. Without one, a lost battle ends the run.</summary>
    internal void FinishBattle(bool isWin)
    {
        var callback = finishBattleCallback;
        finishBattleCallback = null;
        if (callback is not null) callback(isWin);
        else if (!isWin) KZLevelTriggerHelper.ProcessLevelOver();
    }

    /// <summary>Returns -1 for a setting that is missing or isn't a number.</summary>
    static int ReadSetting(string key) => float.TryParse(SDConfig.GetElement(key)?.ConfigValue, out var number) ? (int)number : -1;

    static int ReadDuration(string key) => (int)SDHelper.GetSDWorldMiniteToEngineSeconds(ReadSetting(key));

    void InitCircleWeather()
    {
        foreach (var text in ConvertHelper.AToStrArray(_sWeatherIds))
        {
            if (!int.TryParse(text, out var id))
            {
                Logger.LogErr($"SDSceneLevel, {_pSDLevelData?.ID}: WeatherIDs has '{text}', which is no id");
                continue;
            }
            var weather = new KZLevelWeather { DataId = id };
            weather.InitWithDataId(id);
            _lCurLivingWeater.Add(weather);
        }
    }

    void InitDay()
    {
        if (_iDawnHour < 0)
        {
            _iDawnHour = ReadSetting(DAWN_HOUR_KEY);
            _iEveningHour = ReadSetting(EVENING_HOUR_KEY);
            _iDawnDuration = ReadDuration(DAWN_DURATION_KEY);
            _iEveningDuration = ReadDuration(EVENING_DURATION_KEY);
        }
        var hour = AppHelper.gameWorldHour;
        _fChangeDuration = 0;
        _iLastHour = (hour + HoursOfDay - 1) % HoursOfDay;
        var weather = DynamicWeather.instance;
        if (!weather) return;
        if (hour > _iDawnHour && hour < _iEveningHour) weather.ChangeToDawn();
        else weather.ChangeToEvening();
        weather.SetProgress(1);
    }

    void TickDay(float dt)
    {
        var weather = DynamicWeather.instance;
        if (!weather) return;
        if (_fChangeDuration > 0)
        {
            _fChangeDelta += dt;
            var progress = _fChangeDelta / _fChangeDuration;
            if (progress <= 1) weather.SetProgress(progress);
            else _fChangeDuration = 0;
        }

        // More than one hour has passed after a long battle.
        for (var left = (AppHelper.gameWorldHour - _iLastHour + HoursOfDay) % HoursOfDay; left > 0; left--)
        {
            _iLastHour = (_iLastHour + 1) % HoursOfDay;
            if (_iLastHour == _iDawnHour)
            {
                weather.ChangeToDawn();
                StartChange(weather, _iDawnDuration);
            }
            if (_iLastHour == _iEveningHour)
            {
                weather.ChangeToEvening();
                StartChange(weather, _iEveningDuration);
            }
        }
    }

    /// <summary>Without a duration, the new light is there at once.</summary>
    void StartChange(DynamicWeather weather, int duration)
    {
        _fChangeDelta = 0;
        _fChangeDuration = duration;
        if (duration <= 0) weather.SetProgress(1);
    }

    void TickWeather(float dt)
    {
        foreach (var weather in _lCurLivingWeater)
        {
            weather.TickWeatherObj(dt);
            if (weather.IsWeatherFinished) StartNext(weather);
        }
    }

    /// <summary>Goes on with the linked row, or begins the cycle again. A link that leads nowhere leaves the weather finished.</summary>
    static void StartNext(KZLevelWeather weather)
    {
        var row = weather.SDWeather!;
        if (row.LinkNextID <= 0)
        {
            weather.InitWithDataId(weather.DataId);
            return;
        }
        if (row.LinkNextType is not (1 or 2) || SDWeather.GetElement(row.LinkNextID) is not { } next) return;
        weather.InitWithDataId(next.ID);
        if (row.LinkNextType == 1) weather.SetLinkType1();
        else weather.SetLinkType2();
    }
}
