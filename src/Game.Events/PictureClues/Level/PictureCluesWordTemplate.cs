using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Events.PictureClues;

sealed class PictureCluesWordTemplate : WordTemplate<PictureCluesWordController>
{
    protected override Node Build(PictureCluesWordController word)
    {
        // A band as wide as the word says how far the picture counts.
        word.m_clue = new Node("Clue", active: false, rect: UiRect.Row(8, anchor: 0.5f, left: 10, right: 10))
        {
            (word.m_clueGroup = new CanvasGroup { BlocksRaycasts = false }),
            new Shape { Color = Kit.Blue, Corners = Corners.Round },
            new Node("Picture", rect: UiRect.Box(60, 60)) { (word.m_pictureImage = new Shape { Corners = 16, BorderWidth = 4, BorderColor = Kit.Blue }) },
        };
        word.m_clue.Tag = ManualLayoutItem.IgnoreLayoutTag;

        var root = base.Build(word);
        root.Add(word.m_clue);
        return root;
    }
}
