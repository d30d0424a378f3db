/*
 * Builds one key, a round ground with a diamond on it in a box of 42 by 42. The widget fades the
 * ground as its shadow, and the lock animation pulses the icon alone.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Board;

sealed class CrystalWordKeyItemTemplate : Template<CrystalWordKeyItemWidget>
{
    protected override Node Build(CrystalWordKeyItemWidget item)
    {
        var (ground, icon) = (Kit.Box(UiRect.Fill(), Kit.Plum, Corners.Round), Kit.Icon("diamond", UiRect.Fill(3, 3, 3, 3), Kit.Gold));
        (item.m_shadowImage, item.m_iconImage, item.m_defaultSize) = (ground.GetComponent<Graphic>()!, icon.GetComponent<Image>()!, new(42));
        // The canvas group covers ground and icon, so alpha 0 hides the whole key.
        return new("Key", rect: UiRect.Box(42, 42))
        {
            item,
            (item.m_canvasGroup = new CanvasGroup()),
            (item.m_lockAnimation = new LockAnimation
            {
                m_lockScaleRoot = icon, m_scaleInParameters = TweenSets.Scale(1, 1.7f, 0.14f), m_scaleOutParameters = TweenSets.Scale(1.7f, 1, 0.2f),
            }),
            ground,
            icon,
        };
    }
}
