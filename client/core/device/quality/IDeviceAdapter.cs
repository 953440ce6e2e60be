using System.Collections.Generic;
using System.Linq;
using KZ;

namespace UDA;

/// <summary>How one family of phones finds its settings in a list.</summary>
public abstract class IDeviceAdapter
{
    public virtual void OnSet(UDeviceConfig config) { }

    /// <summary>The first settings that match the device's name, or null.</summary>
    public abstract UDeviceConfig? Match(string name, IEnumerable<UDeviceConfig> configs);
}

/// <summary>Matches by the graphics device's name, which must contain every word of the name in the settings.</summary>
public sealed class AndroidDeviceRenderAdaptor : IDeviceAdapter
{
    public override UDeviceConfig? Match(string name, IEnumerable<UDeviceConfig> configs)
    {
        Logger.LogLine("{0} start matching ...", name);
        var found = configs.FirstOrDefault(config => config.graphicName.Split(' ').All(name.Contains));
        if (found is not null) Logger.LogLine("{0} match {1} done", name, found.graphicName);
        return found;
    }
}

/// <summary>Matches by the device's model, without the name of its product line.</summary>
public sealed class IosDeviceRenderAdaptor : IDeviceAdapter
{
    public override UDeviceConfig? Match(string name, IEnumerable<UDeviceConfig> configs)
    {
        var model = name.Replace("iPad", "").Replace("iPhone", "").Replace("iPod", "");
        Logger.LogLine("{0} is trying to match", model);
        foreach (var config in configs)
        {
            var fits = model.Contains(config.deviceName);
            Logger.LogLine(fits ? "{0} matched {1}" : "{0} not match{1}", model, config.deviceName);
            if (fits) return config;
        }
        return null;
    }
}
