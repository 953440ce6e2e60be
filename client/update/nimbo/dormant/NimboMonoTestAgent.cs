using Engine;
using KZ;

namespace Nimbo;

/// <summary>Drives the bus without a hot update, to try the library manually.</summary>
public sealed class NimboMonoTestAgent : ScriptComponent
{
    /// <summary>Logs a record's JSON before and after it was read back.</summary>
    public void Test()
    {
        var text = NimboUtil.SerializeObject(new NimboFile { FileSize = 109, NimboHash = 1909554 });
        Log.Line(text);
        Log.Line(NimboUtil.SerializeObject(NimboUtil.DeserializeObject<NimboFile>(text)));
    }

    /// <summary>Logs what the version-index service answers.</summary>
    public void Test2() => NimboHttpRequester.CreateHttpRequest(NimboUtil.ResServerPath + "type=ios&curResVersion=1", static request =>
    {
        new NimboResInfo().ParseByJson(request.responseText);
        NimboUtil.DeserializeObject<NimboResInfo>(request.responseText);
    });

    public NimboVersionInterface? Test3() => NimboBusMgr.getInstance.versionService;

    protected override void CreateStep()
    {
        Log.Line("NimboMonoTestAgent start");
        NimboUtil.SetBinVersion(KZBuildVersion.binBuildTime);
        Log.Line(NimboUtil.SerializeObject(new NimboClientFilePackage { Test = "test", fileMaps = { ["ab"] = new() } }));
    }

    protected override void FrameStep() => NimboBusMgr.getInstance.Tick(Time.Delta);

    protected override void DestroyStep() => NimboBusMgr.getInstance.StopAgent();
}
