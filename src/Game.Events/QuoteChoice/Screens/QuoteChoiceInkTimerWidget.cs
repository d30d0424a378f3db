using Halvane;
using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>Tells, while it is seen, when the next ink comes.</summary>
public sealed class QuoteChoiceInkTimerWidget : UiComponent
{
    [Wired] internal Glyphora m_timerText = null!;
    internal Image? m_fillImage;

    IDisposable? m_subscription;

    [Inject] QuoteChoiceInkRefillProcessor? Ink { get; set; }

    protected override void OnEnabled() => m_subscription = Ink?.RefillTimerValue.Subscribe(left =>
    {
        m_timerText.SetTimerText(left);
        m_fillImage?.FillAmount = Ink.RefillValue.CurrentValue;
    });

    protected override void OnDisabled() => m_subscription?.Dispose();
}
