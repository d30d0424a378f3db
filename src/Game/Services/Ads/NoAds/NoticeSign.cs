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
        SignalBus.Subscribe<NoAdsPurchasedSignal>(UpdateView);
        SignalBus.Subscribe<RewardedAdWatchedSignal>(UpdateView);
        UpdateView();
    }

    protected override void OnDisabled()
    {
        SignalBus.Unsubscribe<NoAdsPurchasedSignal>(UpdateView);
        SignalBus.Unsubscribe<RewardedAdWatchedSignal>(UpdateView);
    }

    static Node Mark(Node icon)
    {
        icon.Add(new NoticeSign());
        return icon;
    }

    void UpdateView() => GetComponent<Image>()!.Sprite = Resources.Load<Sprite>(NoAdsProvider.HasFreeHelp ? "gift" : "notice");
}
