using Zarnock.Engine;

namespace Halvane;

[TypeGroup("Support"), TypeDescription("Helper text below the field that becomes the validation message on error")]
public sealed partial class SupportingTextDecorator : FieldDecorator
{
    [StateProperty(nameof(NotifyChanged))] GlyphoraBase? target;
    [StateProperty(nameof(NotifyChanged))] string? helper;
    [StateProperty(nameof(NotifyChanged))] Color errorColor = new(1, 0, 0, 1);

    BorrowedText shown;

    /// <summary>Several fields may share the text: who has no message takes back his last one, and then leaves the text to the others.</summary>
    bool hasMessage;

    protected override void OnAttach()
    {
        (shown, hasMessage) = (new(target), false);
        shown.Show(helper ?? "");
    }

    protected override void OnDetach() => shown.Show(helper ?? "");

    protected override void OnFieldState(in FieldState state)
    {
        var hadMessage = hasMessage;
        hasMessage = state.Validation is { IsValid: false, Message: not "" };
        if (hasMessage) shown.Show(state.Validation.Message, errorColor);
        else if (hadMessage) shown.Show(helper ?? "");
    }
}
