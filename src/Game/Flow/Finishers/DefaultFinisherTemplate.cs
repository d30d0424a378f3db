using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Flow;

class DefaultFinisherTemplate : Template<DefaultFinisherWidget>
{
    protected virtual FinisherItemWidget CreateItem() => new();

    protected override Node Build(DefaultFinisherWidget finisher)
    {
        var (item, icon, shine) = (finisher.m_itemWidget = CreateItem(), Kit.Icon("star-full", UiRect.Box(50, 50), Color.White), Kit.Box(UiRect.Fill(), Kit.Gold, Corners.Round));
        (item.m_iconImage, finisher.m_shineImage, finisher.m_showDelay) = (icon.GetComponent<Image>()!, shine.GetComponent<Graphic>()!, 0);
        finisher.m_targetTransform = Kit.Pill(UiRect.Fill(),
            Kit.Box(UiRect.Box(88, 88, 18, anchor: Anchor.Left), Kit.Gold, Corners.Round, icon),
            Kit.Text("", 36, out item.m_titleText, FontWeight.Bold, rect: UiRect.Row(48, -14, left: 130, right: 40), alignment: HorizontalAlignment.Left).OneLine(),
            Kit.Text("", 34, out item.m_descriptionText, color: Kit.SoftInk, rect: UiRect.Row(46, 16, 0, left: 130, right: 40), alignment: HorizontalAlignment.Left).OneLine());
        finisher.m_targetTransform.Add(item);
        item.m_descriptionText.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        return new("Finisher", rect: UiRect.Box(920, 124)) { finisher, (finisher.m_canvasGroup = new CanvasGroup { BlocksRaycasts = false }), shine, finisher.m_targetTransform };
    }
}
