using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;

namespace KZ;

/// <summary>
/// Owns the rows of the design tables. It reads the table list when it is created and every other table at its first look-up,
/// so it has to be created after the bundles have been opened. Look rows up through the row classes.
/// </summary>
public sealed class StaticDataManager : ScriptComponent
{
    public const string Folder = "Assets/ProjectRes/json/";

    static StaticDataManager? _instance;

    readonly Dictionary<string, TableRows> _tables = [];

    static StaticDataManager() => Game.Ended += static () =>
    {
        _instance = null;
        ConfigVersion = "";
        Changes++;
    };

    /// <summary>The newest manager, else any active one, else null. This never creates one.</summary>
    public static StaticDataManager? Instance => _instance != null ? _instance : _instance = SceneObject.FindFirst<StaticDataManager>();

    public static string ConfigVersion { get; set; } = "";

    /// <summary>Incremented whenever the set of tables changes, which invalidates every <see cref="TableCache{TKey}"/>.</summary>
    [field: Lasting("Must never repeat a value: the row classes' caches are compared with it")]
    internal static int Changes { get; private set; } = 1;

    internal static StaticDataManager Required
    {
        get
        {
            var manager = Instance;
            if (manager == null) throw new InvalidOperationException("A design table was asked for, but there is no StaticDataManager");
            return manager;
        }
    }

    /// <summary>True from the destroy step on. Look-ups from other destroy steps still work, but must not be cached.</summary>
    internal bool IsGoing { get; private set; }

    protected override void CreateStep()
    {
        _instance = this;
        Changes++;
        LogHeap();
        _LoadOneTableFromAsset(SDTableList.ConfigName(), SDTableList.ConfigName(), null);
        LogHeap();

        static void LogHeap() => Logger.LogLine("heapSize = {0}", GC.GetTotalMemory(false));
    }

    protected override void DestroyStep()
    {
        IsGoing = true;
        Changes++;
    }

    public StaticDataBase? GetElementByStrId(string tableKey, string strElement) => GetStrTable(tableKey)?.GetValueOrDefault(strElement);

    public StaticDataBase? GetElementByIntId(string tableKey, int nElement) => GetIntTable(tableKey)?.GetValueOrDefault(nElement);

    public Dictionary<string, StaticDataBase>? GetStrTable(string tableKey) => _TryDynamicallyLoad(tableKey)?.ByText;

    public Dictionary<int, StaticDataBase>? GetIntTable(string tableKey) => _TryDynamicallyLoad(tableKey)?.ByInt;

    /// <summary>Reloads a table from the assets that its row in the table list names. Of several, the last one wins.</summary>
    public void ManualLoadTable(string tableKey)
    {
        if (Listed(tableKey) is { } listed) LoadListed(listed);
        else Log.Error("error load table " + tableKey);
    }

    /// <summary>Takes the table's rows from a text instead of its asset.</summary>
    internal void LoadText(string tableKey, byte[] text) => ReadRows(tableKey, text, Listed(tableKey));

    public void LoadLocalFromTableList()
    {
        if (GetStrTable(SDTableList.ConfigName()) is not { } list) return;
        foreach (var listed in list.Values.Cast<SDTableList>().Where(row => row.IsInitLoad != 0)) LoadListed(listed);
    }

    public void ResetStaticData()
    {
        _tables.Clear();
        Changes++;
    }

    public void ReloadAllData() { }

    public static uint BKDRHash(string str) => StaticDataBase.BKDRHash(str);

    internal static int CountRows(string tableKey) =>
        Required._TryDynamicallyLoad(tableKey) is { } rows ? Math.Max(rows.ByInt.Count, rows.ByText.Count) : 0;

    SDTableList? Listed(string tableKey) => (SDTableList?)GetElementByStrId(SDTableList.ConfigName(), tableKey);

    void LoadListed(SDTableList listed)
    {
        _LoadOneTableFromAsset(listed.TableName, listed.TableName, listed);
        if (listed.LinkedSheet.Length < 3) return;
        foreach (string sheet in ConvertHelper.AToStrArray(listed.LinkedSheet, true))
            _LoadOneTableFromAsset(listed.TableName, sheet, listed);
    }

    TableRows? _TryDynamicallyLoad(string tableKey)
    {
        if (_tables.TryGetValue(tableKey, out var rows)) return rows;
        _LoadOneTableFromAsset(tableKey, tableKey, tableKey == SDTableList.ConfigName() ? null : Listed(tableKey));
        return _tables.GetValueOrDefault(tableKey);
    }

    /// <summary>A missing asset leaves the table as it was; a faulty one drops it.</summary>
    void _LoadOneTableFromAsset(string strKey, string strPath, SDTableList? lConfig)
    {
        try
        {
            string path = $"{Folder}{strPath}.txt";
            var asset = ResourcesLoad.LoadObject(path) as TextAsset;
            if (asset == null) throw new FileNotFoundException("there is no text asset " + path);
            ReadRows(strKey, asset.Bytes, lConfig);
        }
        catch (Exception fault)
        {
            Logger.LogErr($"error when parse {strKey} {fault}");
        }
    }

    void ReadRows(string strKey, byte[] text, SDTableList? lConfig)
    {
        _tables.Remove(strKey);
        Changes++;
        bool intKeys = lConfig?.IdType == 0 && strKey != SDTableList.ConfigName();
        _tables[strKey] = new TableRows(strKey, text, intKeys);
    }
}
