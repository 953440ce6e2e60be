using System.Threading.Tasks;

namespace Engine;

/// <summary>A bundle that is being opened.</summary>
public sealed class BundleRequest : LoadRequest
{
    readonly string _path;
    readonly long _offset;
    readonly Task<BundleFile> _opening;

    internal BundleRequest(string path, long offset)
    {
        _path = path;
        _offset = offset;
        _opening = Task.Run(() => new BundleFile(path, offset));
    }

    /// <summary>Null until the request is done, and when there is no such bundle.</summary>
    public AssetBundle? Bundle { get; private set; }

    private protected override bool IsRead => _opening.IsCompleted;

    protected override void FinishNow() => Bundle = AssetBundle.TryAdd(() => _opening.GetAwaiter().GetResult(), _path, _offset);
}
