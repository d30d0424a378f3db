using System.ComponentModel;
using Zarnock.Engine.Scenes;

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
