/*
 * Builds the nodes of the darkness and of its holes, and hands their parts to the widgets by
 * assignments in the midst of the tree. What is seen and what takes touches are separate branches,
 * and the widget's Show and Hide switch the second.
 */
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Covers the whole screen that it is put on.</summary>
sealed class TutorialFadeWidgetTemplate : Template<TutorialFadeWidget>
{
    protected override Node Build(TutorialFadeWidget widget)
    {
        widget.m_fadeItemTemplate = Template.Of<TutorialFadeItemTemplate>();
        // Alpha 0 and the inactive "Touches" node mean that a new widget is neither seen nor in
        // the way until Show.
        return new("Fade", rect: UiRect.Fill())
        {
            widget,
            (widget.m_canvasGroup = new CanvasGroup { Alpha = 0 }),
            new Node("Dark", rect: UiRect.Fill())
            {
                new Shape { Color = Kit.Ink.WithAlpha(0.62f), RaycastTarget = false },
                new WindowGround(),
                new HoleMask(),
                new Node("Holes", rect: widget.m_itemsContainer = UiRect.Fill()),
                new Node("Cut holes", rect: widget.m_itemsContainerWithRectMask = UiRect.Fill()) { new RectMask() },
            },
            // Apart from the darkness, which fades while the screen can be touched again.
            new Node("Touches", active: false, rect: UiRect.Fill()) { new TouchArea(), (widget.m_maskRaycastFilters = new MaskRaycastFilters()) },
        };
    }
}

sealed class TutorialFadeItemTemplate : Template<TutorialFadeItem>
{
    protected override Node Build(TutorialFadeItem item)
    {
        // Used whenever Init is given no sprite.
        item.m_defaultSprite = Resources.Load<Sprite>("hole");
        // The image takes no touches at first; TutorialSoftMaskFadeWidget sets that for each hole,
        // while TutorialFadeWidget registers the hole's rectangle with its raycast filter.
        return new("Hole") { item, (item.m_maskImage = new Image { Type = ImageType.Sliced, RaycastTarget = false }), new Hole() };
    }
}
