using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Shows something during the first two levels only. It looks when it comes and when it goes.</summary>
public sealed class FirstLevelChecker : Component
{
    [Wired] internal Node m_root = null!;

    [Inject] User User { get; set; } = null!;

    protected override void OnEnabled() => Check();
    protected override void OnDisabled() => Check();

    void Check() => m_root.ActiveSelf = User.Data.CurrentLevelNumber < 3;
}
