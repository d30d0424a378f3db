using System.ComponentModel;
using Zarnock.Engine.Scenes;
using Component = Zarnock.Engine.Scenes.Component;

namespace Zarnock.Game.DebugTools;

/// <summary>Makes trouble, to see that it is reported.</summary>
public sealed class DebugTools
{
    /// <summary>Ends the program on the spot: nothing is saved.</summary>
    [Category("Tools")]
    public void TestCrash() => Environment.FailFast("A crash was asked for in the debug console.");

    [Category("Tools")]
    public void TestException() => Scene.Active.Add(new Node("CraslyticsTester") { new CrashlyticsTester() });
}

/// <summary>Throws at once, and then about once a second.</summary>
public sealed class CrashlyticsTester : Component
{
    int m_updatesBeforeException;

    protected override void OnUpdate()
    {
        if (--m_updatesBeforeException >= 0) return;
        m_updatesBeforeException = 60;
        throw new InvalidOperationException("test exception please ignore");
    }
}
