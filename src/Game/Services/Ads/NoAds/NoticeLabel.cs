using R3;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

/// <summary>What is written on a button that costs a notice. Who has done with notices reads no word of them, as long as help costs nothing.</summary>
public sealed class NoticeLabel : UiComponent, IPrice
{
    [Wired] Node m_withNotice = null!, m_withoutNotice = null!;

    readonly CompositeDisposable m_subscriptions = [];

    public bool IsAsked => !NoAdsProvider.HasFreeHelp;

    [Inject] NoAdsProvider NoAdsProvider { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;

    /// <param name="quiet">Said in its place to those players; null for the same words without the sign.</param>
    public static Node Create(string text, string? quiet = null, float size = 56, Color? color = null)
    {
        var label = new NoticeLabel { m_withNotice = Kit.IconText("notice", text, size, color), m_withoutNotice = Kit.ButtonText(quiet ?? text, color, size) };
        label.m_withoutNotice.ActiveSelf = false;
        return new("Label", rect: UiRect.Fill()) { label, label.m_withNotice, label.m_withoutNotice };
    }

    /// <summary>Takes up a lost level again.</summary>
    public static Node OneMoreTry() => Create("play.try_for_notice", "play.one_more_try", size: 42);

    protected override void OnEnabled()
    {
        SignalBus.Listen<NoAdsPurchasedSignal>(m_subscriptions, UpdateView);
        SignalBus.Listen<RewardedAdWatchedSignal>(m_subscriptions, UpdateView);
        UpdateView();
    }

    protected override void OnDisabled() => m_subscriptions.Clear();

    void UpdateView() => m_withNotice.ActiveSelf = !(m_withoutNotice.ActiveSelf = NoAdsProvider.HasFreeHelp);
}
