/*
 * Shows the token count on a level's result and lets it climb while pictures of the token fly.
 * Create builds the node tree, shares the pill's text with the widget and returns the widget, not
 * the node that holds it. InternalPrepare sets the count from before the win, OnFlyStepCompleted
 * raises it by a share, and OnFlyEnded sets the true total. They go through ShowPoints, which
 * keeps m_currentPoints equal to the text.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>The wallet in the corner of a result, into which fly the tokens that were taken from the level.</summary>
public sealed class ThematicForCurrencyResultWidget : ResultPopupProgressItemWidget
{
    /// <summary>How many pictures fly, each with its share.</summary>
    const int Shares = 5;

    int m_currentPoints;

    [Inject] IThematicCurrencyDataProvider Currency { get; set; } = null!;
    [Inject] IThematicCurrencyCounter Wallet { get; set; } = null!;

    int Total => Wallet.CurrencyCountReactive.CurrentValue;

    /// <summary>The sweets are counted in the upper corner of the screen.</summary>
    public static ThematicForCurrencyResultWidget Create()
    {
        var (item, gain) = (new ThematicForCurrencyResultWidget(), new ResultPopupProgressFlyWidget());
        var pill = ThematicForCurrencyCounter.Create(UiRect.Box(220, 96), showFullProgress: false, out var counter);
        (item.m_currentCounterText, item.m_itemFlyPoint, item.m_boundsRoot, item.m_progressFlyItemsWidget) = (counter.m_progressSource, counter.IconRoot, [pill], gain);
        // The end points make a zigzag around the middle: x runs -72, -36, 0, 36, 72, while y
        // alternates between -80 and -98.
        gain.m_counterItems = [.. Enumerable.Range(0, Shares).Select(i => new ResultPopupProgressFlyItemWidget
        {
            m_targetTransform = UiRect.Box(64, 64), m_endPosition = new(36 * (i - 2), -80 - 18 * (i % 2)),
        })];
        gain.m_counterScaleRoot = Kit.Text("", 46, out gain.m_counterText, FontWeight.ExtraBold);
        _ = new Node("Sweets", rect: UiRect.Box(220, 96, 40, -56, Anchor.TopLeft))
        {
            item,
            new Node("Back", rect: item.m_moveRootBack = UiRect.Fill()) { pill },
            new Node("Front", rect: item.m_moveRootFront = UiRect.Fill())
            {
                new Node("Gain", rect: UiRect.Box(140, 64, 0, -90))
                {
                    gain,
                    gain.m_counterScaleRoot,
                    gain.m_counterItems.Select(sweet => new Node("Sweet")
                    {
                        sweet, Kit.Icon(RewardModuleConfig.IconOf(RewardType.ThematicCurrency), sweet.m_targetTransform, Color.White),
                    }),
                },
            },
        };
        return item;
    }

    /// <summary>
    /// The last claimed count outlives its level, so the first test keeps an old gain from showing
    /// after a level whose mode has no tokens.
    /// </summary>
    public override bool CanShow() => Currency.GetCurrencyPerLevelCount() > 0 && GetAddedCount() > 0;

    public override int GetAddedCount() => Currency.LastClaimedCurrencyCount;

    /// <summary>
    /// The wallet already holds the gain, so it is taken off first. With 30 in the wallet and 12
    /// gained the text starts at 18, climbs by 2 (12 / 5 rounded) to 28, and OnFlyEnded sets 30.
    /// </summary>
    protected override void InternalPrepare() => ShowPoints(Total - GetAddedCount());

    /// <summary>The rounded shares need not add up.</summary>
    protected override void OnFlyStepCompleted() => ShowPoints(Math.Min(m_currentPoints + (int)Math.Round(GetAddedCount() / (double)Shares), Total));

    protected override void OnFlyEnded() => ShowPoints(Total);

    void ShowPoints(int points) => m_currentCounterText.SetText($"{m_currentPoints = points}");
}
