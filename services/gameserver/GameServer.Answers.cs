/*
 * Answers the clients' messages by their ids. Each link calls Handle on its own thread for every
 * frame it has read; subscribers of Received see the frame first, then the reply goes out through
 * the link with the serial of the request. Properties are kept by user, not by connection, so they
 * outlast a link and are shared by links of the same user.
 */
using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Services;

public sealed partial class GameServer
{
    // A reply has the id of its request plus this.
    const int Reply = 100_000, MostAtOnce = 100_000;

    readonly ConcurrentDictionary<string, ConcurrentDictionary<object, object>> _properties = [];

    internal void Handle(Link link, Frame frame)
    {
        Received?.Invoke(link, frame);
        switch (frame.Id)
        {
            case 100900: // key agreement: the user's id, the client's public value
                // If a field is missing or of another type, this throws, and the link logs it and
                // ends.
                var asked = new Tree(frame.Body);
                // Agree runs before the reply is sent, yet the reply leaves plain, as the client
                // can't make the key without it.
                Answer(new() { [1] = link.Agree((string)asked[1], (long)asked[2]) });
                break;
            case 100901: // echo
                link.Send(new Frame(frame.Id + Reply, frame.Serial, frame.Body));
                break;
            case 100902: // many at once, numbered from 0
                int count = Math.Clamp((int)new Tree(frame.Body)[1], 0, MostAtOnce);
                // A single call to Send keeps frames of other threads from getting in between.
                link.Send(Enumerable.Range(0, count)
                    .Select(number => new Frame(frame.Id + Reply, frame.Serial, new Tree { [1] = number }.ToBytes())));
                break;
            case 100001: // login
                // An id from the key agreement takes precedence over that of the login.
                if (link.User == "") link.User = (string)new Tree(frame.Body)[1];
                Answer(new() { [2] = new Tree { [1] = link.User, [2] = link.User, [3] = Properties(_ => true) } });
                break;
            case 100002: // properties by name, or all
                // Without a set in field 1 this is null and everything is returned; an empty set
                // returns nothing.
                var names = new Tree(frame.Body).GetValueOrDefault((short)1) as HashSet<object>;
                Answer(new() { [2] = new Tree { [1] = Properties(name => names?.Contains(name) != false) } });
                break;
            case 100003:
                // Adds or replaces the named properties and leaves the others.
                foreach (var (name, value) in (Dictionary<object, object>)new Tree(frame.Body)[1]) Own()[name] = value;
                Answer([]);
                break;
            case 100010: // ping
                Answer([]);
                break;
            default:
                Log.Warning($"Game server: nobody answers message {frame.Id} with {frame.Body.Length} bytes");
                break;
        }

        void Answer(Tree body) => link.Send(new Frame(frame.Id + Reply, frame.Serial, body.ToBytes()));

        ConcurrentDictionary<object, object> Own() => _properties.GetOrAdd(link.User, _ => []);

        Dictionary<object, object> Properties(Func<object, bool> wanted) => Own().Where(property => wanted(property.Key)).ToDictionary();
    }
}
