using Zarnock.Engine;

namespace Halvane;

[TypeGroup("Support"), TypeDescription("Helper text below the field that becomes the validation message on error")]
public sealed partial class SupportingTextDecorator : FieldDecorator
{
    [StateProperty(nameof(NotifyChanged))] GlyphoraBase? target;
    [StateProperty(nameof(NotifyChanged))] string? helper;
    [StateProperty(nameof(NotifyChanged))] Color errorColor = new(1, 0, 0, 1);

    BorrowedText shown;

    /// <summary>The last message, or null for the helper text. Several fields may share the text: who has nothing new to say leaves it to the others.</summary>
    string? said;

    protected override void OnAttach() => (shown, said) = (new(target), "");
    protected override void OnDetach() => shown.Show(helper ?? "");

    protected override void OnFieldState(in FieldState state)
    {
        var message = state.Validation is { IsValid: false, Message: not "" and var problem } ? problem : null;
        if (message == said) return;
        said = message;
        shown.Show(message ?? helper ?? "", message is null ? null : errorColor);
    }
}
