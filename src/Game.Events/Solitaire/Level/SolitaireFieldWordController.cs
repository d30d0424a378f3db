using Zarnock.Game.Board;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>A word that is given whole lies lower than the places of cards beside it.</summary>
public sealed class SolitaireFieldWordController : WordController
{
    internal float m_longWordHeight = 122;

    public override void MarkAsLongWord()
    {
        base.MarkAsLongWord();
        SetViewCellsCipherIndex(false);
        Rect.SetLength(1, m_longWordHeight);
        RebuildLayout();
    }
}

sealed class SolitaireWordTemplate : WordTemplate<SolitaireFieldWordController>;
