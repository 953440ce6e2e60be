using System;
using System.Collections.Generic;
using Message;

namespace Veltra.Framework.Network2.Thrift;

/// <summary>Which message id belongs to which type of record.</summary>
public static class ThriftMapping
{
    static readonly Dictionary<Type, int> _DictionaryType2ID = new()
    {
        [typeof(CSLoginMsg)] = ClientMessageIdConstants.CS_LOGIN,
        [typeof(CSGetPropertiesMsg)] = ClientMessageIdConstants.CS_GETPROPERTIES,
        [typeof(CSSetPropertiesMsg)] = ClientMessageIdConstants.CS_SETPROPERTIES,
        [typeof(SCLoginMsg)] = ClientMessageIdConstants.SC_LOGIN,
        [typeof(SCGetPropertiesMsg)] = ClientMessageIdConstants.SC_GETPROPERTIES,
        [typeof(SCSetPropertiesMsg)] = ClientMessageIdConstants.SC_SETPROPERTIES,
    };

    public static int GetMsgID(Record record)
    {
        var type = record.GetType();
        return _DictionaryType2ID.TryGetValue(type, out int id)
            ? id
            : throw new VeltraException($"Thrift msg name[{type.Name}] don't have corresponding id.");
    }

    /// <summary>A new, empty record for a message id.</summary>
    public static Record MsgFactory(int id) => id switch
    {
        ClientMessageIdConstants.CS_LOGIN => new CSLoginMsg(),
        ClientMessageIdConstants.CS_GETPROPERTIES => new CSGetPropertiesMsg(),
        ClientMessageIdConstants.CS_SETPROPERTIES => new CSSetPropertiesMsg(),
        ClientMessageIdConstants.SC_LOGIN => new SCLoginMsg(),
        ClientMessageIdConstants.SC_GETPROPERTIES => new SCGetPropertiesMsg(),
        ClientMessageIdConstants.SC_SETPROPERTIES => new SCSetPropertiesMsg(),
        _ => throw new VeltraException($"Thrift msg id[{id}] don't have corresponding msg."),
    };
}
