using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Flow;

/// <summary>A card that pops up, with a shine running out from behind it.</summary>
public sealed class DefaultFinisherWidget : AbstractFinisherWidget
{
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Node m_targetTransform = null!;
    [Wired] internal Graphic m_shineImage = null!;
    [Wired] internal FinisherItemWidget m_itemWidget = null!;
    internal float m_showDelay = 1, m_showDuration = 0.18f, m_scaleOutDuration = 0.12f, m_shineScaleInDuration = 0.25f, m_hideDuration = 0.2f;
    internal float m_middleScale = 1.06f;
    internal Vector3 m_shineScaleValue = new(1.12f, 1.6f, 1);

    FinisherAbstractItemConfig? m_itemConfig;

    public void SetData(FinisherAbstractItemConfig? itemConfig) => m_itemConfig = itemConfig;

    public override async Task ShowWidget()
    {
        Node.ActiveSelf = m_itemConfig is not null;
        if (m_itemConfig is null) return;
        m_itemWidget.UpdateWidget(m_itemConfig);
        Tweens.Kill(this);
        m_targetTransform.LocalScale = m_shineImage.Node.LocalScale = Vector3.Zero;
        (m_canvasGroup.Alpha, m_shineImage.Color) = (0, m_shineImage.Color.WithAlpha(1));
        await new Sequence(this).AppendPause(m_showDelay)
            .Append(m_targetTransform.ScaleTo(m_middleScale, m_showDuration))
            .Join(m_shineImage.Node.ScaleTo(m_middleScale, m_showDuration))
            .Join(m_canvasGroup.FadeTo(1, m_showDuration))
            .Append(m_targetTransform.ScaleTo(1, m_scaleOutDuration))
            .Join(m_shineImage.Node.ScaleTo(m_shineScaleValue, m_shineScaleInDuration))
            .Join(m_shineImage.FadeTo(0, m_shineScaleInDuration));
    }

    public override void HideWidget()
    {
        Tweens.Kill(this);
        m_canvasGroup.FadeTo(0, m_hideDuration).SetId(this);
    }

    protected override void InternalDeinitialization() => Tweens.Kill(this);
}

/// <summary>Names an achievement.</summary>
public class FinisherItemWidget : UiComponent
{
    [Wired] internal Glyphora m_titleText = null!, m_descriptionText = null!;
    [Wired] internal Image m_iconImage = null!;

    public Glyphora TitleText => m_titleText;
    public Glyphora DescriptionText => m_descriptionText;

    public virtual void UpdateWidget(FinisherAbstractItemConfig item)
    {
        item.SetFinisherShowed();
        m_titleText.SetText(item.Title);
        m_descriptionText.SetText(item.GetDescription());
        m_iconImage.Sprite = Resources.Load<Sprite>(item.Icon);
    }
}

class DefaultFinisherTemplate : Template<DefaultFinisherWidget>
{
    protected virtual FinisherItemWidget CreateItem() => new();

    protected override Node Build(DefaultFinisherWidget finisher)
    {
        var (item, icon, shine) = (finisher.m_itemWidget = CreateItem(), Kit.Icon("star-full", UiRect.Box(50, 50), Color.White), Kit.Box(UiRect.Fill(), Kit.Gold, Corners.Round));
        (item.m_iconImage, finisher.m_shineImage, finisher.m_showDelay) = (icon.GetComponent<Image>()!, shine.GetComponent<Graphic>()!, 0);
        finisher.m_targetTransform = Kit.Pill(UiRect.Fill(),
            Kit.Box(UiRect.Box(80, 80, 14, anchor: Anchor.Left), Kit.Gold, Corners.Round, icon),
            Kit.Text("", 32, out item.m_titleText, FontWeight.Bold, rect: UiRect.Row(44, -10, left: 116, right: 40), alignment: HorizontalAlignment.Left).OneLine(),
            Kit.Text("", 30, out item.m_descriptionText, color: Kit.SoftInk, rect: UiRect.Row(42, 12, 0, left: 116, right: 40), alignment: HorizontalAlignment.Left).OneLine());
        finisher.m_targetTransform.Add(item);
        item.m_descriptionText.Styles.Add(Style.Tag(new BoldModifier(), "b"));
        return new("Finisher", rect: UiRect.Box(760, 106)) { finisher, (finisher.m_canvasGroup = new CanvasGroup { BlocksRaycasts = false }), shine, finisher.m_targetTransform };
    }
}
