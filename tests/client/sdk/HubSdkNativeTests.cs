/*
 * Checks the native helpers around the SDK agents: process memory, the plug-ins' record of the
 * player, and an object hidden in one region. Each test opens its own game and disposes it at the
 * end. Plain C# objects registered under Java class names, or the installed phone, answer the Java
 * calls.
 */
using Engine;
using KZ;
using Services;
using Xunit;

namespace Tests;

public class HubSdkNativeTests
{
    [Fact]
    public void Memory_is_measured_every_ten_seconds_and_may_exceed_two_gibibytes()
    {
        using var game = new TestGame();
        // No player class is registered yet, so the first measurement throws. The failed try still
        // starts the ten-second wait, so the next call gives 0 instead of throwing again.
        Assert.Throws<JavaException>(() => NativeUtils.GetCurrentMemoryBytes());
        Assert.Equal(0, NativeUtils.GetCurrentMemoryBytes());

        var phone = new BigPhone();
        JavaRuntime.Register(JavaRuntime.PlayerClass, new { currentActivity = phone });
        JavaRuntime.Register("android.os.Process", phone);
        game.Step(330);
        long first = NativeUtils.GetCurrentMemoryBytes(), second = NativeUtils.GetCurrentMemoryBytes();
        game.Step(330);
        Assert.Equal((3L << 30, 3L << 30, 4L << 30), (first, second, NativeUtils.GetCurrentMemoryBytes()));
    }

    [Fact]
    public void The_local_phone_tells_this_process_s_memory()
    {
        using var game = new TestGame();
        Phone.Install("http://127.0.0.1:1/");
        Assert.InRange(NativeUtils.GetCurrentMemoryBytes(), 10 << 20, 1L << 40);
    }

    [Fact]
    public void Only_initialised_plug_ins_learn_who_plays()
    {
        using var game = new ScriptGame().Start();
        game.Eval("KZ.PluginsIntance.InitPlugins('c') KZ.PluginsIntance.MarkLogin('u1', 'Mei')");
        Assert.Equal("", PluginsIntance.sLastUserID);
        // InitPlugins did not make MarkLogin store the ID above. With this flag set, the same call
        // does.
        PluginsIntance.s_IsInit = true;
        game.Eval("KZ.PluginsIntance.MarkLogin('u1', 'Mei')");
        Assert.Equal("u1", PluginsIntance.sLastUserID);
    }

    [Fact]
    public void An_object_that_this_region_must_not_show_is_switched_off()
    {
        using var game = new TestGame();
        Assert.False(new SceneObject().Add<_SDK_DisableOnTW>().Object.Active);
    }

    /// <summary>Activity, its manager and the memory figure in one. It occupies another gibibyte at each measurement.</summary>
    sealed class BigPhone
    {
        int _gibibytes = 2;

        public BigPhone getSystemService(string name) => this;

        public int myPid() => 7;

        public BigPhone[] getProcessMemoryInfo(int[] processIds) => [this];

        /// <summary>
        /// PSS is counted in kibibytes. The first call gives 3 &lt;&lt; 20, which makes 3 &lt;&lt;
        /// 30 bytes, more than an int can hold.
        /// </summary>
        public int getTotalPss() => ++_gibibytes << 20;
    }
}
