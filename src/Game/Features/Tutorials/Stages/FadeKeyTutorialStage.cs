namespace Zarnock.Game.Features.Tutorials;

/// <summary>Lights a key. Taken back, it leaves the darkness and its other holes.</summary>
public abstract class FadeKeyTutorialStage : FadeTutorialStage
{
    protected override string FadeId => TutorialHoles.Key;

    protected abstract string? Letter { get; }

    protected sealed override bool AddFades()
    {
        if (FindKey(Letter) is not { } key) return false;
        AddFade(key.Transform, isClipped: false);
        return true;
    }

    protected sealed override void RemoveFades() => m_fadeWidget.RemoveFade(FadeId);
}

public sealed class FadeKeyboardKeyTutorialStage : FadeKeyTutorialStage
{
    internal string m_letterValue = "";

    protected override string Letter => m_letterValue;
}

/// <summary>Lights the key that the selected cell wants.</summary>
public sealed class FadeSelectedKeyboardTutorialStage : FadeKeyTutorialStage
{
    protected override string FadeId => "select_keyboard_key";
    protected override string? Letter => AnswerOf(FieldController?.PrimarySelectedCell);
}
