using R3;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

/// <summary>The sign on what costs a notice. Who has done with notices sees a present in its place, as long as help costs nothing.</summary>
public sealed class NoticeSign : UiComponent, IPrice
{
    readonly CompositeDisposable m_subscriptions = [];

    public bool IsAsked => !NoAdsProvider.HasFreeHelp;

    [Inject] NoAdsProvider NoAdsProvider { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;

    public static Node Create(UiRect rect) => Mark(Kit.Icon("notice", rect, Color.White));

    /// <summary>With words beside it, which are set later.</summary>
    public static Node CreateWithText(float size)
    {
        var label = Kit.IconText("notice", "", size);
        Mark(label.FindBelow<Image>(inactive: true)!.Node);
        return label;
    }

    protected override void OnEnabled()
    {
        SignalBus.Listen<NoAdsPurchasedSignal>(m_subscriptions, UpdateView);
        SignalBus.Listen<RewardedAdWatchedSignal>(m_subscriptions, UpdateView);
        UpdateView();
    }

    protected override void OnDisabled() => m_subscriptions.Clear();

    static Node Mark(Node icon)
    {
        icon.Add(new NoticeSign());
        return icon;
    }

    void UpdateView() => GetComponent<Image>()!.Sprite = Resources.Load<Sprite>(NoAdsProvider.HasFreeHelp ? "gift" : "notice");
}
