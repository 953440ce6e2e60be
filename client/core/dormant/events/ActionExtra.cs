using System;

namespace Veltra.Framework.Events;

/// <summary>A callback with the value that it is to be called with.</summary>
public readonly struct ActionExtra<TExtra>(Action<TExtra> dele, TExtra extra)
{
    public readonly Action<TExtra> Dele = dele;
    public readonly TExtra Extra = extra;

    public void Invoke() => Dele(Extra);
}

public readonly struct ActionExtra<TData, TExtra>(Action<TData, TExtra> dele, TExtra extra)
{
    public readonly Action<TData, TExtra> Dele = dele;
    public readonly TExtra Extra = extra;

    public void Invoke(TData data) => Dele(data, Extra);
}
