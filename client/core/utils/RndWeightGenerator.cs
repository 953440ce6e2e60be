using System.Collections.Generic;

namespace KZ;

/// <summary>Picks among weighted ids, with one draw of its owner's generator for each pick.</summary>
public sealed class RndWeightGenerator(MersenneTwister random)
{
    readonly List<WeightItem> _weights = [];
    int _totalWeight;

    public void AppendWeight(int id, int weight)
    {
        _weights.Add(new(id, weight));
        _totalWeight += weight;
    }

    /// <summary>Returns -1 without items. The first item has one chance more than its weight, and the last one less.</summary>
    public int RandomResult()
    {
        int drawn = random.Next(_totalWeight);
        int sum = 0;
        foreach (var item in _weights)
        {
            sum += item.iWeight;
            if (sum >= drawn) return item.ID;
        }
        return -1;
    }

    public void Reset()
    {
        _weights.Clear();
        _totalWeight = 0;
    }

    readonly record struct WeightItem(int ID, int iWeight);
}
