using System;
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Threading.Tasks;
using Engine;

namespace Services;

/// <summary>
/// Base of what plays an SDK's Java class: each public method is a static one over there, with the same kinds of arguments. Every call
/// is recorded. Answers are delivered on the Java thread and never inside the call, as on a phone.
/// </summary>
abstract class SdkStandIn(OperatorLink link, ConcurrentQueue<SdkCall> calls)
{
    protected OperatorLink Link => link;

    protected void Record(object?[] arguments, [CallerMemberName] string method = "") => calls.Enqueue(new(method, arguments));

    protected T Result<T>(T result, [CallerMemberName] string method = "")
    {
        Record([], method);
        return result;
    }

    /// <summary>Asks the operator service.</summary>
    protected void Forward(string call, object request, Action<OperatorAnswer> then) =>
        link.LastAnswer = link.Ask(call, request).ContinueWith(asked => JavaRuntime.Answer(() => then(asked.Result)), TaskScheduler.Default);
}
