/*
 * Refills a list of 1,000 cells and runs a frame, with cells written in Lua beside cells written
 * in C#. The constructor starts the script host on the embedded script, fetches its Refill
 * function and builds two lists, whose pools share the limit it was given. Scripted lets Refill
 * hand over a table of rows made once in Lua; Plain hands over an array of the same names.
 */
using System.Linq;
using Engine;
using KZ;
using Scripting;
using Veltra.Framework;
using Veltra.Framework.Lua;

namespace Bench.ui;

/// <summary>
/// New data for a list, and the frame in which its cells are drawn. Both kinds of cell only take a name from their datum, so that
/// no text or layout hides what the scripts cost. A pool of the usual 50 has to create most cells again.
/// </summary>
public sealed class ListMeasures : MeasuredGame
{
    const int Cells = 1000;

    sealed class NamedCell : UIBaseCell
    {
        protected override void UpdateView() => Name = (string)data!;
    }

    readonly UIBaseList _scripted, _plain;
    readonly object?[] _names = [.. Enumerable.Range(1, Cells).Select(number => $"Wish {number}")];
    readonly LuaFunction _refill;

    static ListMeasures() => Modules.Add(typeof(UILuaView).Assembly);

    public ListMeasures(int kept)
    {
        Log.Filter = LogKind.Error;
        VeltraFramework.Start();
        LuaScriptMgr.externalLoader = (string name, out bool found) => (found = name == "RequireList.lua") ? [.. Script] : null;
        LuaScriptMgr.Instance.ReStart();
        _refill = LuaScriptMgr.Instance.GetLuaFunction("Refill")!;
        _scripted = ListOf<UILuaCell>(kept);
        _plain = ListOf<NamedCell>(kept);
        // Added to the prefab before the first SetData, so that it is in place when cells are
        // made. Its uiName and the element's name must match the script, which uses Row and
        // elements.Root.
        var view = _scripted.objectPool.prefab.Add<UILuaView>();
        view.uiName = "Row";
        view.isCell = true;
        view.uiElements = [new() { name = "Root", reference = view.Object }];
    }

    /// <summary>
    /// Row goes into package.loaded, where a require finds it without asking the loader for a file.
    /// The 1,000 in the loop must stay equal to Cells, or the two lists would not do the same work.
    /// </summary>
    static System.ReadOnlySpan<byte> Script => """
        Veltra.Framework.Lua.LuaUpdater.Init(function() end, function() end)
        local Row = {}
        Row.__index = Row
        function Row:new() return setmetatable({}, self) end
        function Row:UpdateView() self.elements.Root.Name = self.data.name end
        function Row:OnRecycle() self.data = nil end
        package.loaded.Row = Row

        local rows = {}
        for i = 1, 1000 do rows[i] = { name = "Wish " .. i } end
        function Refill(list) list:SetData(rows) end
        """u8;

    [Measure("ui: refilling a list of 1,000 script cells, 50 pooled; against C# cells", Peer = nameof(Plain), Size = 50)]
    [Measure("ui: refilling a list of 1,000 script cells, all pooled; against C# cells", Peer = nameof(Plain), Size = Cells)]
    public void Scripted()
    {
        _refill.Call(_scripted);
        Game.Step(1f / 30);
    }

    public void Plain()
    {
        _plain.SetData(_names);
        Game.Step(1f / 30);
    }

    static UIBaseList ListOf<TCell>(int kept) where TCell : UIBaseCell, new()
    {
        var root = new SceneObject();
        var cell = new SceneObject();
        // Both objects are off while their components are added. The root goes on again only once
        // the list has its panel and pool; the prefab cell stays off.
        root.SetActive(false);
        cell.SetActive(false);
        cell.Add<TCell>();
        var list = root.Add<UIBaseList>();
        list.contentPanel = root.Transform;
        list.objectPool = new SceneObject().Add<UISimpleObjectPool>();
        list.objectPool.prefab = cell;
        list.objectPool.maxCount = kept;
        root.SetActive(true);
        return list;
    }
}
