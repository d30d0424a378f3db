namespace Zarnock.Game.Play.Hints;

/// <summary>Opens the chosen cell.</summary>
public class SelectLetterHintBehaviour : BaseHintBehaviour
{
    public override EHintType HintType => EHintType.Default;
}
