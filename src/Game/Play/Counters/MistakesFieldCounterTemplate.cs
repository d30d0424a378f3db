/*
 * Builds the pill of the mistakes counter and fills the counter's wired fields on the way. The
 * marks are not made here: MistakesFieldCounter creates them from m_mistakeTemplate inside
 * m_itemsContainer, whose layout fits its width to them. The shake has a node of its own, so it
 * does not disturb the slide of the whole counter.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Play.Counters;

/// <summary>A pill in the upper right corner, as long as its marks need.</summary>
sealed class MistakesFieldCounterTemplate : Template<MistakesFieldCounter>
{
    const float Height = 112, Ends = 38;

    protected override Node Build(MistakesFieldCounter counter)
    {
        counter.m_mistakeTemplate = Template.Of<MistakeItemTemplate>();
        var area = counter.m_areaTransform = UiRect.Box(230, Height, anchor: Anchor.Right);
        counter.m_reviveMaskData = new ReviveMaskData(area, new(24));
        counter.m_layoutGroup = new HorizontalManualLayoutGroup
        {
            Padding = new(Left: Ends, Right: Ends), CrossAlignment = CrossAxisAlignment.Center, HorizontalSizing = ManualSizingMode.FitContent,
        };
        counter.m_itemsContainer = Kit.Plate(area, Kit.CardColor, Kit.Ink.WithAlpha(0.1f), edgeHeight: 4, Kit.CardCorner);
        counter.m_itemsContainer.Add(counter.m_layoutGroup);
        counter.m_itemsContainer.Add(FreeReviveBoosterCounterWidget.Create(out counter.m_freeReviveWidget));
        counter.m_itemsContainer.Add(MasterMindCounterBackView.Create(area, out counter.m_masterMindBackView));
        // The pivot is in the middle of the right edge, so the shown position of −85 puts the top
        // edge 85 − 56 = 29 below the top of its place.
        return new("Mistakes", rect: UiRect.Box(230, Height, anchor: Anchor.TopRight, pivot: Anchor.Right))
        {
            counter,
            (counter.m_counterRoot = new("Counter", rect: UiRect.Fill()) { (counter.m_shakeRoot = new("Shaken", rect: UiRect.Fill()) { counter.m_itemsContainer }) }),
        };
    }
}
