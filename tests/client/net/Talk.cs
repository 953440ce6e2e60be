using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Net;
using System.Threading;
using Services;
using Veltra.Framework.Network;
using Veltra.Framework.Network.LuaThrift;
using Veltra.Framework.Network.Thrift;

namespace Tests;

/// <summary>A session as a script uses it, with all that it heard.</summary>
sealed class Talk
{
    public Talk(LuaThriftSession? session = null)
    {
        Session = session ?? new();
        Session.SetTag("talk");
        Session.ListenConnected(() => Heard.Add("connected"));
        Session.ListenDisconnected(() => Heard.Add(Session.GetCurErrorString()));
        Session.LuaThriftReceiver.Listen((id, serial, body) => Messages.Add((id, serial, body.ToArray())));
    }

    public LuaThriftSession Session { get; }

    /// <summary>"connected", and at each end the name of the error.</summary>
    public List<string> Heard { get; } = [];

    public List<(int Id, int Serial, byte[] Body)> Messages { get; } = [];

    /// <summary>The exception that the last frame of the sessions raised.</summary>
    public static Exception? Raised { get; set; }

    /// <summary>How many sockets the process has open.</summary>
    public static int OpenSockets => new DirectoryInfo("/proc/self/fd").EnumerateFileSystemInfos()
        .Count(file => file.LinkTarget?.StartsWith("socket:", StringComparison.Ordinal) == true);

    /// <summary>Runs frames until the condition is true. Returns false after 20 seconds.</summary>
    public static bool Until(Func<bool> isSo)
    {
        for (var watch = Stopwatch.StartNew(); watch.Elapsed < TimeSpan.FromSeconds(20); Thread.Sleep(1))
        {
            Frame();
            if (isSo()) return true;
        }
        return false;
    }

    /// <summary>Runs only the sessions' part of a frame, and keeps its exception in <see cref="Raised"/>.</summary>
    public static void Frame()
    {
        try
        {
            NetworkManager._Update();
        }
        catch (Exception e)
        {
            Raised = e;
        }
    }

    public bool Connect(IPEndPoint place)
    {
        Session.Connect(place.Address.ToString(), place.Port, null);
        return Until(() => Session.IsConnected());
    }

    /// <summary>Starts the key exchange; the server's answer has to be given to <see cref="TakeKey"/>.</summary>
    public void AskForKey(string user)
    {
        Session.SetUserID(user);
        var body = new ThriftProtocol();
        body.Write(ThriftCode.String);
        body.Write((short)1);
        body.Write(user);
        body.Write(ThriftCode.I64);
        body.Write((short)2);
        body.Write(Session.GetSelfPubk());
        body.Write(ThriftCode.Stop);
        Session.LuaThriftSender.Send(100900, 1, body.ToArray());
    }

    public void TakeKey(ReadOnlySpan<byte> answer) => Session.SetOther_pub_k(BinaryPrimitives.ReadInt64BigEndian(answer[3..]));

    public bool AgreeKey(string user)
    {
        AskForKey(user);
        if (!Until(() => Messages.Any(message => message.Id == 200900))) return false;
        TakeKey(Messages.Last(message => message.Id == 200900).Body);
        return Session.isEncryptEnable();
    }
}
