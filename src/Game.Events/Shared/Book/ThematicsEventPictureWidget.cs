/*
 * Builds the picture of a chapter and fills it with an illustration. Build stacks the puzzle
 * pieces over the illustration, with the same corners for both, and InitPicture then loads the
 * image into the loader that Build made. The pieces get no marks or progress here: callers reach
 * them through Pieces.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Shared;

/// <summary>The picture of a chapter, under the pieces that are still to be won.</summary>
public sealed class ThematicsEventPictureWidget : UiComponent
{
    const float Corner = 28;

    [Wired] internal EventIllustrationLoaderWidget m_illustration = null!;
    [Wired] internal BookPuzzleImageController m_puzzleImageController = null!;

    [Inject] CollectionPictureConfig Pictures { get; set; } = null!;

    public BookPuzzleImageController Pieces => m_puzzleImageController;

    internal Node Build(UiRect rect)
    {
        // The local is there for the palette callbacks below, which write to the pieces whenever
        // they are given a colour. The numbers get a colour halfway between the accent and the
        // ink.
        var pieces = m_puzzleImageController = new() { m_corner = Corner };
        return new("Picture", rect: rect)
        {
            this,
            EventIllustrationLoaderWidget.Create(UiRect.Fill(), Corner, out m_illustration),
            new Node("Pieces", rect: UiRect.Fill())
            {
                pieces,
                new PaletteBinder<ColorData>("piece_color", data => pieces.m_pieceColor = data.Color),
                new PaletteBinder<ColorData>("accent_color", data => pieces.m_numberColor = Color.Lerp(data.Color, Kit.Ink, 0.5f)),
            },
        };
    }

    /// <summary>Without pieces over it, until it is given some.</summary>
    /// <returns>Its title.</returns>
    public string InitPicture(string eventName, string pictureId)
    {
        // An unknown id returns an empty title before the loader is touched.
        if (Pictures.GetPictureItemConfig(pictureId) is not { } picture) return "";
        m_illustration.LoadIllustration(eventName, picture.IllustrationEventName);
        return Terms.Translate(picture.IllustrationTitle);
    }
}
