using System.Collections.Generic;

namespace KZ;

/// <summary>The running sums of what one character did and suffered, for the result screen and the level's score.</summary>
public sealed class KZBattleAnalysis
{
    public int InstID, sdCharID;
    public bool isLeft;
    public string? name;

    /// <summary>The character's stand slot when this record was made.</summary>
    public KZGameBattleStandPos pos;

    public Dictionary<KZAnalysisType, BattleAnalysisValue> allData { get; } = [];

    public void AddAnalysis(KZAnalysisType type, float value)
    {
        if (!allData.TryGetValue(type, out var record)) allData[type] = record = new();
        record.NewValue(value);
    }

    /// <summary>0 for a type that was never recorded.</summary>
    public float GetAnalysisValue(KZAnalysisType type) => allData.GetValueOrDefault(type)?.SumValue ?? 0;

    public sealed class BattleAnalysisValue
    {
        public float SumValue { get; private set; }

        /// <summary>Every value that was added, in order.</summary>
        public List<float> ListValue { get; } = [];

        public void NewValue(float v)
        {
            SumValue += v;
            ListValue.Add(v);
        }
    }
}
