/*
 * Writes an action into records, XML elements and tables with numbered keys, and reads it back
 * from the last two. In each form a parameter is a key, the full name of its type and its value as
 * text. Reading sets the class and path, then the method, and only then fills in parameters that
 * the method already has.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Xml.Linq;
using Engine;
using static GNBehaviorTree.BTAssetKey;

namespace GNBehaviorTree;

public sealed partial class Action
{
    public void Serialize(PBBTAction record)
    {
        // Has to run before actionSig is copied below. The XML and table forms store no signature.
        InitMethodSig(isForce: true);
        record.script = _scriptClass;
        record.scriptPath = _scriptPath;
        record.method = _methodName;
        record.actionSig = _nMethodSig;
        record.parameters.AddRange(_parameterKeys.Select(key => new PBBTActionParam { key = key, type = TypeName(key), value = ValueText(key) }));
        record.showParam = ShowParamName;
        record.description = ActionDescription;
    }

    public void Serialize(XElement element)
    {
        element.SetAttributeValue("script", _scriptClass);
        element.SetAttributeValue("scriptpath", _scriptPath);
        element.SetAttributeValue("method", _methodName);
        foreach (string key in _parameterKeys)
            element.Add(new XElement("param", new XAttribute("key", key), new XAttribute("type", TypeName(key)), new XAttribute("value", ValueText(key))));
        element.SetAttributeValue("_ShowParamName", ShowParamName);
        element.SetAttributeValue("_Description", ActionDescription);
    }

    /// <summary>A value that can't be converted is logged and keeps the one before.</summary>
    public void Deserialize(XElement element)
    {
        _scriptClass = element.Attribute("script")?.Value;
        _scriptPath = element.Attribute("scriptpath")?.Value;
        // Set after the class and path, and through the property rather than the field, because
        // the lines below rely on methodInfo and Parameters.
        methodName = element.Attribute("method")?.Value;
        if (methodInfo is null) return;
        foreach (var stored in element.Elements("param"))
        {
            // An unknown key is skipped, and a parameter that the XML doesn't mention keeps its
            // value.
            if (!Parameters.TryGetValue(stored.Attribute("key")?.Value ?? "", out var parameter)) continue;
            string? type = stored.Attribute("type")?.Value;
            try
            {
                // The type comes first because the next line parses the text by it.
                parameter.Type = ParameterText.TypeNamed(type);
                parameter.Value = ParameterText.Parse(stored.Attribute("value")?.Value, parameter.Type);
            }
            catch (Exception e) when (e is FormatException or OverflowException)
            {
                // One bad number doesn't stop the parameters after it; exceptions of other kinds
                // still leave the method.
                Log.Error("param cast error" + type);
            }
        }
    }

    public void Serialize(Dictionary<string, object?> table)
    {
        // BTAssetWrite adds and doesn't replace: the script goes under "16", and a table that
        // already has that key makes it throw.
        BTAsset.BTAssetWrite(BTKEY_Script, _scriptClass, table);
        BTAsset.BTAssetWrite(BTKEY_ScriptPath, _scriptPath, table);
        BTAsset.BTAssetWrite(BTKEY_Method, _methodName, table);
        // ToList runs the query now, so the table holds the values of this moment.
        BTAsset.BTAssetWrite(BTKEY_Param, _parameterKeys.Select(ParameterTable).ToList<object?>(), table);
        BTAsset.BTAssetWrite(BTKEY_Show_Key, ShowParamName, table);
        BTAsset.BTAssetWrite(BTKEY_Desc, ActionDescription, table);
    }

    /// <summary>Throws when a value can't be converted.</summary>
    public void Deserialize(Dictionary<string, object?> table)
    {
        _scriptClass = BTAsset.BTAssetRead(BTKEY_Script, table) as string;
        _scriptPath = BTAsset.BTAssetRead(BTKEY_ScriptPath, table) as string;
        methodName = BTAsset.BTAssetRead(BTKEY_Method, table) as string;
        // Without a list of parameters, the class, path and method read so far still stand.
        if (methodInfo is null || BTAsset.BTAssetRead(BTKEY_Param, table) is not IEnumerable<object?> list) return;
        foreach (var stored in list.OfType<Dictionary<string, object?>>())
        {
            if (!Parameters.TryGetValue(BTAsset.BTAssetRead(BTKEY_Param_Key, stored) as string ?? "", out var parameter)) continue;
            parameter.Type = ParameterText.TypeNamed(BTAsset.BTAssetRead(BTKEY_Param_Type, stored) as string);
            parameter.Value = ParameterText.Parse(BTAsset.BTAssetRead(BTKEY_Param_Value, stored) as string, parameter.Type);
        }
    }

    Dictionary<string, object?> ParameterTable(string key)
    {
        // Each parameter needs its own table, since all of them use the keys "20", "21" and "22".
        Dictionary<string, object?> table = [];
        BTAsset.BTAssetWrite(BTKEY_Param_Key, key, table);
        BTAsset.BTAssetWrite(BTKEY_Param_Type, TypeName(key), table);
        BTAsset.BTAssetWrite(BTKEY_Param_Value, ValueText(key), table);
        return table;
    }

    string TypeName(string key) => _parameters[key].Type.FullName!;

    /// <summary>
    /// Null becomes an empty text, so the stored form doesn't tell the two apart.
    /// </summary>
    string ValueText(string key) => Convert.ToString(_parameters[key].Value, CultureInfo.CurrentCulture) ?? "";
}
