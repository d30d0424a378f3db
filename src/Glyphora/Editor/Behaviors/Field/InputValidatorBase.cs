namespace Halvane;

/// <summary>Judges the whole text, whenever an <see cref="AutoValidateBehavior"/> asks.</summary>
[TypeMenuSuffix("Validator")]
public abstract class InputValidatorBase : InputBehavior
{
    public abstract ValidationState Validate(ITextDocument document);
}
