/*
 * Shows a call into a phone class and the answer that comes back. The button runs Call, which
 * shows the number that Ring returns at once, while Ring hands a second answer to JavaRuntime that
 * arrives in onAnswer and reaches _answer through MainThread. CreateStep registers the Phone
 * object under the name that Call looks up.
 */
using System.Threading;

namespace Engine;

/// <summary>Calls a class of the phone, which answers at once, and later once more from its own thread.</summary>
public sealed class JavaRow : MediaRow
{
    const string PhoneClass = "gallery.Phone";

    sealed class Phone
    {
        int _calls;

        public int Ring(string name, JavaProxy caller)
        {
            JavaRuntime.Answer(() => caller.Invoke("onAnswer", $"{name} speaking"));
            return ++_calls;
        }
    }

    sealed class Caller(JavaRow row) : JavaProxy(PhoneClass + "$Caller")
    {
        public void onAnswer(string text)
        {
            // Read before posting, because inside the posted delegate it would name the thread
            // that runs the delegate.
            var thread = Thread.CurrentThread.Name;
            MainThread.Post(() => row._answer = $"onAnswer(\"{text}\") came on the thread \"{thread}\"");
        }
    }

    string _result = "", _answer = "";

    protected override void CreateStep() => JavaRuntime.Register(PhoneClass, new Phone());

    public override void Draw()
    {
        using (Gui.Row())
        {
            if (Gui.Button("Ring(\"Harbour\")")) Call();
            Say(_result);
        }
        Say(_answer);
    }

    void Call()
    {
        using var phone = new JavaClass(PhoneClass);
        _result = $"returned {phone.CallStatic<int>("Ring", "Harbour", new Caller(this))}";
        // Clears the previous call's answer, so that it isn't taken for this one's.
        _answer = "";
    }
}
