using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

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
