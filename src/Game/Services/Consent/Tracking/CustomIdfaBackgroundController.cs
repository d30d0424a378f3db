using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Services;

/// <summary>The flags can make it invisible; it still keeps the pointer from what lies behind.</summary>
public sealed class CustomIdfaBackgroundController : IdfaBackgroundController
{
    [Wired] internal CanvasGroup m_canvasGroup = null!;

    [Inject] IdfaSettingsConfig SettingsConfig { get; set; } = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        m_canvasGroup.Alpha = SettingsConfig.ShowIdfaBackground ? 1 : 0;
    }
}
