/*
 * Shows the coins earned in a level and pays them, multiplied after a rewarded video or plain.
 * ShowWidget resets the state, opens the coins panel and sets up the buttons; the paying ones end
 * in AddMoneyFromTag, which saves the new balance and lets the coins fly. OnCoinsAnimEnded then
 * closes the result. m_received keeps one showing from paying twice, and m_showsCoins tells
 * HideWidget whether this widget has opened the coins panel.
 */
using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Engine.UI;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Flow;

/// <summary>Pays the coins of a level, and offers to multiply them for a video.</summary>
public class MoneyProfitWidget : UiAnimatedWidget<MoneyProfitData>
{
    internal string m_placementPopupName = "result_screen_multi_coins";
    internal float m_noThanksDelay = 2.5f;
    internal bool m_isShortNoMultiplier, m_isReplayButton = true;
    internal Vector3 m_coinsPanelAnchorPosition = new(0, -270, 0);
    internal string m_moneyCounterFormat = "#.##", m_moneyPostfixFormat = "{0} {1}", m_multiplierFormat = "x{0}";
    [Wired] internal Glyphora m_moneyProfitText = null!, m_multiplierYesTitleText = null!, m_multiplierProfitText = null!;
    [Wired] internal Node m_multiplierRectTransform = null!, m_noMultiplierRectTransform = null!;
    [Wired] internal Button m_multiplierYesButton = null!, m_NoThanksButton = null!, m_noMultiplierContinue = null!, m_noMultiplierContinueShort = null!,
        m_noMultiplierReplay = null!, m_noMultiplierReplayShort = null!;

    bool m_received, m_showsCoins;
    Tween? m_nothanksSequence;

    [Inject] ResultScreenData ResultScreenData { get; set; } = null!;
    [Inject] UIManager UiManager { get; set; } = null!;
    [Inject] IAdsModule Ads { get; set; } = null!;
    [Inject] User User { get; set; } = null!;
    [Inject] IAnalytics Analytics { get; set; } = null!;
    [Inject] SignalBus SignalBus { get; set; } = null!;
    [Inject] ILevelResult LevelResult { get; set; } = null!;

    Button ContinueButton => m_isShortNoMultiplier ? m_noMultiplierContinueShort : m_noMultiplierContinue;
    Button ReplayButton => m_isShortNoMultiplier ? m_noMultiplierReplayShort : m_noMultiplierReplay;

    public override void ShowWidget(UIPanelData? widgetData = null, bool immediate = false)
    {
        base.ShowWidget(widgetData, immediate);
        // The negated comparison turns away NaN as well as zero and negative profits.
        if (!Data!.HasMultiplier || !(Data.SoftMoneyProfit > 0))
        {
            // On a first showing m_showsCoins is still false here, so a coins panel opened
            // elsewhere stays open.
            HideWidget(immediate: true);
            return;
        }
        (m_received, m_showsCoins) = (false, true);
        UiManager.ShowPanel<CoinsPanel>(new CoinsPanel.CoinsPanelData { AnchorPosition = new(m_coinsPanelAnchorPosition.X, m_coinsPanelAnchorPosition.Y) });
        m_moneyProfitText.Text = GetMoney(Data.SoftMoneyProfit);
        // The setups below only switch on the buttons they need, so those left from an earlier
        // showing have to go first.
        foreach (var button in (Button[])[m_noMultiplierContinue, m_noMultiplierContinueShort, m_noMultiplierReplay, m_noMultiplierReplayShort])
            button.Node.ActiveSelf = false;
        if (Data.IsWin) SetupWinState();
        else SetupLoseState();
    }

    public override void HideWidget(bool immediate = false)
    {
        // Otherwise the pending step would switch on the refusing button after the widget has
        // gone.
        m_nothanksSequence?.Kill();
        // The player may also leave without the coins.
        if (m_showsCoins) UiManager.HidePanel<CoinsPanel>();
        m_showsCoins = false;
        base.HideWidget(immediate);
    }

    protected virtual void SetupWinState()
    {
        if (Data!.HasMultiplier) SetupHasMultiplierState();
        else SetupNoMultiplierState();
    }

    protected virtual void SetupLoseState()
    {
        ShowGroup(hasMultiplier: false);
        // After a loss the plain profit is paid through OnDecline, and its button shows without
        // the delay of the multiplied offer.
        Activate(m_NoThanksButton, OnDecline);
        SetupReplay();
    }

    protected virtual void SetupHasMultiplierState()
    {
        Report("offer_show_popup");
        ShowGroup(hasMultiplier: true);
        Activate(m_multiplierYesButton, OnAccept);
        Activate(m_NoThanksButton, OnDecline);
        m_multiplierYesTitleText.Text = string.Format(m_multiplierFormat, Data!.Multiplier);
        // With a profit of 50 and a multiplier of 3 the title reads "x3" and the amount stands for
        // 150, the same product that OnAccept pays.
        m_multiplierProfitText.Text = GetMoney(Data.SoftMoneyProfit * Data.Multiplier);

        // The offer is to be seen before it can be refused.
        m_NoThanksButton.Node.ActiveSelf = false;
        m_nothanksSequence?.Kill();
        // The refusing button comes back after m_noThanksDelay seconds. The sequence is kept in a
        // field so that hiding the widget or accepting the offer can stop it.
        m_nothanksSequence = new Sequence().AppendPause(m_noThanksDelay).Append(() => m_NoThanksButton.Node.ActiveSelf = true).SetTarget(Node);
    }

    protected virtual void SetupNoMultiplierState()
    {
        ShowGroup(hasMultiplier: false);
        m_NoThanksButton.Node.ActiveSelf = false;
        Activate(ContinueButton, OnContinue);
        SetupReplay();
    }

    void ShowGroup(bool hasMultiplier)
    {
        m_multiplierRectTransform.ActiveSelf = hasMultiplier;
        m_noMultiplierRectTransform.ActiveSelf = !hasMultiplier;
    }

    void SetupReplay()
    {
        if (m_isReplayButton) Activate(ReplayButton, LevelResult.OnLevelRestart);
    }

    static void Activate(Button button, Action onClick)
    {
        button.Node.ActiveSelf = true;
        // Removing the handler first keeps a single subscription when the widget is shown again.
        // This works because delegates of the same method and object are equal; a lambda made anew
        // for each call would pile up.
        button.Clicked -= onClick;
        button.Clicked += onClick;
    }

    void OnAccept()
    {
        if (m_received) return;
        Report("offer_accept_popup");
        // Nothing is paid on the click itself: m_received stays false until the video has been
        // watched, so the player can still refuse meanwhile.
        Ads.RewardedAdsModule.Watch(m_placementPopupName, cooldownId: "", onWatched: () =>
        {
            // The offer may have been refused while the video was on its way.
            if (m_received) return;
            ResultScreenData.Data.ProfitMultiplierTryIndex = 0;
            ResultScreenData.Save();
            // Keeps the refusing button from appearing once the multiplied coins are paid.
            m_nothanksSequence?.Kill();
            AddMoneyFromTag(Data!.SoftMoneyProfit * Data.Multiplier, m_multiplierYesButton.Node);
        }).Forget();
    }

    void OnDecline()
    {
        if (m_received) return;
        Report("offer_skip_popup");
        // Counts refusals in a row: from 0, two of them make 2, and an accepted offer sets the
        // index back to 0. It is saved at once, so the count outlasts this widget.
        ResultScreenData.Data.ProfitMultiplierTryIndex++;
        ResultScreenData.Save();
        AddMoneyFromTag(Data!.SoftMoneyProfit, m_NoThanksButton.Node);
    }

    void OnContinue()
    {
        if (!m_received) AddMoneyFromTag(Data!.SoftMoneyProfit, ContinueButton.Node);
    }

    void AddMoneyFromTag(double amount, Node source)
    {
        // Set before the signal and the payment, so that a click during the flight of the coins
        // finds it true and pays nothing.
        m_received = true;
        // The coins fly only for an amount other than 0 and while the coins panel is showing.
        // Otherwise no awaiter is fired to call back, and OnCoinsAnimEnded is called directly
        // below.
        var isFlying = amount != 0 && UiManager.IsShow<CoinsPanel>();
        if (isFlying) SignalBus.Fire(new CoinsAwaiter(amount, source, OnCoinsAnimEnded));
        User.CoinsCount += amount;
        // The balance is saved without waiting for the animation, so leaving during the flight
        // does not cost the player the coins.
        User.Save();
        if (isFlying) return;
        Log.Warning("SoftMoney must be filled! Or may be not need show MoneyProfitWidget");
        OnCoinsAnimEnded();
    }

    void OnCoinsAnimEnded()
    {
        UiManager.HidePanel<ResultPanel>();
        UiManager.HidePanel<CoinsPanel>();
    }

    string GetMoney(double amount) => GameStrings.GetMoneyShortVariant(amount, "0", m_moneyCounterFormat, m_moneyPostfixFormat);

    void Report(string eventName) => Analytics.CustomEvent(eventName, new() { ["popup_name"] = m_placementPopupName });
}
