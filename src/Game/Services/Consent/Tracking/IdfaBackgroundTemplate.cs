/*
 * Builds a full-size canvas one sorting step above the core loader's, with a plain ground, a
 * picture and a text.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Services;

sealed class IdfaBackgroundTemplate : Template<CustomIdfaBackgroundController>
{
    /// <summary>
    /// The assignments inside the tree add a part and fill the controller's field at once. OnAwake
    /// works on these fields, so none may be left out.
    /// </summary>
    protected override Node Build(CustomIdfaBackgroundController background) => new("IdfaBackground", rect: UiRect.Fill())
    {
        background,
        new Canvas { SortingOrder = CoreLoaderTemplate.SortingOrder + 1 }, new CanvasRaycaster(),
        (background.m_canvasGroup = new CanvasGroup()),
        new Node("Ground", rect: UiRect.Fill()) { new Shape { Color = Kit.Paper } },
        new Node("Picture", rect: UiRect.Fill()) { (background.m_image = new Image { PreservesAspect = true }) },
        Kit.Text("", 48, out background.m_localizedLabel, FontWeight.SemiBold, rect: UiRect.Box(860, 300, 0, -260, Anchor.Top)),
    };
}
