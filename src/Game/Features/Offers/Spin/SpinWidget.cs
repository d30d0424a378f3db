/*
 * Supplies the booster reel with its content and its slots. Fill stores the candidates and SpinTo
 * sets the target before it starts the spin, because GenerateItemsList builds the reel from both.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Features.Offers;

/// <summary>The reel of boosters. Each spin begins with the picture on which the last one ended.</summary>
public sealed class SpinWidget : BaseSpinElement<LevelBoosterConfig>
{
    const int Length = 14;

    IReadOnlyList<LevelBoosterConfig> m_candidates = [];
    LevelBoosterConfig? m_target;

    public void Fill(IReadOnlyList<LevelBoosterConfig> candidates)
    {
        m_candidates = candidates;
        Initialize();
    }

    public Task SpinTo(LevelBoosterConfig target)
    {
        m_target = target;
        return StartSpin(DestroyToken);
    }

    /// <summary>
    /// With five candidates and a booster on show, the reel is 1 + 5 + 5 + 3 = 14 long. The target
    /// then replaces the item at index 12, two from the end by default, so another still follows it
    /// when the spin runs past. Without candidates the reel stays shorter than 14 and gets no
    /// target.
    /// </summary>
    protected override IReadOnlyList<LevelBoosterConfig> GenerateItemsList()
    {
        List<LevelBoosterConfig> reel = CenterItem?.CurrentData is { } shown ? [shown] : [];
        // Each passes once before any passes twice.
        while (reel.Count < Length && m_candidates.Count > 0)
        {
            // A copy, so that the shuffle leaves m_candidates in its order.
            var round = m_candidates.ToList();
            RandomSource.Shared.Shuffle(round);
            reel.AddRange(round.Take(Length - reel.Count));
        }
        if (m_target is not null && reel.Count == Length) reel[^Settings.TargetIndexOffset] = m_target;
        return reel;
    }
}

public sealed class SpinItemWidget : BaseSpinElementItem<LevelBoosterConfig>
{
    [Wired] internal GameBoosterItemWidget m_itemWidget = null!;

    protected override void SetData(LevelBoosterConfig? data)
    {
        m_itemWidget.Node.ActiveSelf = data is not null;
        if (data is not null) m_itemWidget.Initialize(data);
    }
}

sealed class SpinItemTemplate : Template<SpinItemWidget>
{
    protected override Node Build(SpinItemWidget item) => new("Slot", rect: UiRect.Box(0, 0)) { item, (item.m_itemWidget = Template.Of<GameBoosterItemTemplate>().Create()).Node };
}
