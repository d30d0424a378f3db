/*
 * Lays out the head of the game panel: the level number and, below it, a card with the picture.
 * Title creates the gameplay widget and fills its fields with the shape, canvas group and button
 * it works with.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Levels;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.PictureClues;

public sealed class PictureCluesProgressWidget : BaseQuoteProgressWidget
{
    public PictureCluesProgressWidget() => m_localizationKey = "pictures.level";

    [Inject] PictureCluesDataProvider DataProvider { get; set; } = null!;

    /// <summary>
    /// The index counts from 0, so index 0 is shown as level 1.
    /// </summary>
    public override void InitializeProgress(BaseLevelData levelData) => m_progressText.SetText(GetTranslation(DataProvider.GetCurrentLevelIndex() + 1));
}

sealed class PictureCluesGamePanelTemplate : GamePanelTemplate<PictureCluesGamePanel, PictureCluesGamePlayInstaller>
{
    const float Top = 210, Size = 300;

    protected override Node Title()
    {
        var widget = new PictureCluesGameplayWidget();
        // Margins of 12 leave 276 of the 300 for the picture; its corners are smaller by the same
        // 12 to run parallel to the card's.
        var picture = Kit.Card(UiRect.Box(Size, Size, 0, -Top, Anchor.Top),
            new Node("Picture", rect: UiRect.Fill(12, 12, 12, 12)) { (widget.m_pictureCluesImage = new Shape { Corners = Kit.CardCorner - 12, RaycastTarget = false }) });
        picture.Add(widget);
        picture.Add(widget.m_canvasGroup = new CanvasGroup { Alpha = 0 });
        picture.Add(widget.m_infoButton = new Button { Transition = ControlTransition.None });
        return new("Head", rect: UiRect.Fill()) { Title(new PictureCluesProgressWidget()), picture.Lit(Kit.CardCorner) };
    }
}
