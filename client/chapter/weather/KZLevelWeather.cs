using System;
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace KZ;

/// <summary>
/// One weather of a level after another: each a row of <see cref="SDWeather"/> that waits until it breaks out, and then lasts for its time.
/// </summary>
public sealed class KZLevelWeather
{
    public enum KZWeatherType { _E_WEATHER_RAIN = 1, _E_WEATHER_SNOW = 2 }

    /// <summary>The value of <see cref="SDWeather.WeatherOp"/> for rain and snow. With any other, the row is a clear spell.</summary>
    const int Show = 1;

    const int ParamCount = 3;

    /// <summary>What the effect moves towards, and where it was when the weather began.</summary>
    float[] _fParams = [];
    readonly float[] _fBackParams = new float[ParamCount];

    /// <summary>Seconds. The second one only tells whether the effect changes slowly.</summary>
    float _fDuration, _fCrossDuration;

    /// <summary>Seconds since the weather began. It also counts while the weather waits.</summary>
    float _fDelta;

    /// <summary>True when the chance has been drawn in the hour of <see cref="_iLastTryHour"/>.</summary>
    bool _bIsTry;

    /// <summary>True when the weather may begin.</summary>
    bool _bIsHit;

    bool _bIsStartWeather;
    int _iLastTryHour;
    int[] _vOccurHours = [];

    /// <summary>The first weather, with which a cycle begins again.</summary>
    public int DataId { get; set; }

    /// <summary>Null when its row is missing or can't be read. Then the sky stays as it is.</summary>
    public SDWeather? SDWeather { get; private set; }

    public float[] WeatherParams => _fParams;

    public bool IsWeatherFinished => _bIsStartWeather && _fDelta >= _fDuration;

    bool IsRain => SDWeather!.WeatherType == (int)KZWeatherType._E_WEATHER_RAIN;
    bool IsSnow => SDWeather!.WeatherType == (int)KZWeatherType._E_WEATHER_SNOW;

    /// <summary>False for a row that only takes its time.</summary>
    bool HasEffect => IsRain || IsSnow;

    /// <summary>From one array's value to the other's, cut to two decimals.</summary>
    public static float Flerp(float[] left, float[] right, int index, float r) =>
        (int)((left[index] + (right[index] - left[index]) * r) * 100) / 100f;

    public void InitWithDataId(int id)
    {
        _bIsTry = _bIsHit = _bIsStartWeather = false;
        SDWeather = SDWeather.GetElement(id);
        try
        {
            if (SDWeather is null) throw new FormatException("there is no such row");
            ReadCells(SDWeather);
        }
        catch (Exception fault) when (fault is FormatException or OverflowException)
        {
            Logger.LogErr($"SDWeather, {id}: {fault.Message}");
            SDWeather = null;
        }
    }

    public void TickWeatherObj(float dt)
    {
        if (SDWeather is null) return;
        TryHour(AppHelper.gameWorldHour);
        if (_bIsStartWeather)
        {
            Blend();
            if (_fDuration <= _fDelta) FinishWeather();
        }
        else if (_bIsHit)
        {
            StartWeather();
            if (_bIsStartWeather) Blend();
        }
        _fDelta += dt;
    }

    /// <summary>Does nothing in a scene that lacks one of the two effects.</summary>
    public void StartWeather()
    {
        if (!FindEffects(out var rain, out var snow)) return;
        _bIsStartWeather = true;
        _fDelta = 0;
        if (SDWeather!.WeatherOp != Show)
        {
            rain.Enabled = snow.Enabled = false;
            return;
        }
        if (!HasEffect) return;
        if (_fCrossDuration == 0)
        {
            ShowEffect(rain, snow, _fParams[0], _fParams[1], _fParams[2]);
        }
        else if (IsRain)
        {
            rain.Enabled = true;
            KeepParams(rain.m_HorizonSpeed, rain.m_WindSpeed, rain.m_DownSpeed);
        }
        else
        {
            snow.Enabled = true;
            KeepParams(snow.m_HorizonSpeed, snow.m_DownSpeed, snow.m_Layers);
        }
    }

    public void FinishWeather() => _bIsStartWeather = false;

    /// <summary>Lets the weather begin with the next tick, unless that draws its own chance.</summary>
    public void SetLinkType1() => _bIsHit = true;

    /// <summary>Lets the weather wait for its hour.</summary>
    public void SetLinkType2() => _bIsHit = false;

    static bool FindEffects([NotNullWhen(true)] out Rain? rain, [NotNullWhen(true)] out Snow? snow)
    {
        var weather = DynamicWeather.instance;
        rain = weather ? weather.RainEffect : null;
        snow = weather ? weather.SnowEffect : null;
        return rain && snow;
    }

    void ReadCells(SDWeather row)
    {
        if (HasEffect)
        {
            _fParams = ConvertHelper.AToFloatArray(row.WeatherParam) ?? [];
            if (row.WeatherOp == Show && _fParams.Length < ParamCount)
                throw new FormatException($"WeatherParam '{row.WeatherParam}' has fewer than three numbers");
        }
        if (ConvertHelper.AToIntArray(row.TryHours) is { } hours) _vOccurHours = hours;
        _fDuration = SDHelper.GetSDWorldMiniteToEngineSeconds(row.ContinueDuration);
        _fCrossDuration = SDHelper.GetSDWorldMiniteToEngineSeconds(row.CrossPreviousDuration);
    }

    /// <summary>Draws the chance once in each of the row's hours. An hour that is listed twice gives two chances.</summary>
    void TryHour(int now)
    {
        if (SDWeather!.WeatherOp != Show)
        {
            _bIsHit = true;
            return;
        }
        if (_bIsTry)
        {
            if (now != _iLastTryHour) _bIsTry = _bIsHit = false;
            return;
        }
        foreach (var hour in _vOccurHours)
        {
            if (hour != now) continue;
            _iLastTryHour = now;
            _bIsTry = true;
            _bIsHit = RandomHelper.RandomInt(0, 100) <= SDWeather.Rate;
            if (_bIsHit) return;
        }
    }

    void Blend()
    {
        if (SDWeather!.WeatherOp != Show || !HasEffect || _fCrossDuration <= 0 || !FindEffects(out var rain, out var snow)) return;
        var share = _fDuration > 0 ? Math.Min(_fDelta / _fDuration, 1) : 1;
        ShowEffect(rain, snow, At(0), At(1), At(2));

        float At(int index) => Flerp(_fBackParams, _fParams, index, share);
    }

    void ShowEffect(Rain rain, Snow snow, float first, float second, float third)
    {
        if (IsRain)
        {
            rain.m_HorizonSpeed = first;
            rain.m_WindSpeed = second;
            rain.m_DownSpeed = third;
            rain.Enabled = true;
        }
        else
        {
            snow.m_HorizonSpeed = first;
            snow.m_DownSpeed = second;
            snow.m_Layers = third;
            snow.Enabled = true;
        }
    }

    void KeepParams(float first, float second, float third)
    {
        _fBackParams[0] = first;
        _fBackParams[1] = second;
        _fBackParams[2] = third;
    }
}
