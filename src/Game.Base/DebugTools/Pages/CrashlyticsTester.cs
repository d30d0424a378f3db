using Component = Zarnock.Engine.Scenes.Component;

namespace Zarnock.Game.DebugTools;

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
