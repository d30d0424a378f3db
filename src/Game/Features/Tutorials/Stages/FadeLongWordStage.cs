namespace Zarnock.Game.Features.Tutorials;

/// <summary>Lights the first word that is given whole, and scrolls to it.</summary>
public sealed class FadeLongWordStage : FadeTutorialStage
{
    protected override string FadeId => "select_long_word";

    protected override bool AddFades()
    {
        if (Words.Find(static word => word.IsLongWordByFieldSize) is not { } word) return false;
        FieldController!.FocusOnCell(word.Cells[0]);
        AddFade(word.RectTransform, isClipped: true);
        return true;
    }
}
