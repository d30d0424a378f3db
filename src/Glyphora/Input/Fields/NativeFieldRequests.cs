namespace Halvane;

/// <summary>What is fixed when a native field is made.</summary>
public readonly record struct NativeFieldShape(bool Wraps, bool AcceptsNewlines, ReturnKeyType ReturnKey)
{
    public bool MultiLineControl => Wraps || AcceptsNewlines;
}

/// <summary>Who draws a native field, and with what.</summary>
public readonly record struct NativeFieldPresentationState(string? PresenterId, string? Placeholder, string? Identifier, string? PresenterData);

public readonly record struct NativeFieldUpdateRequest(
    int SessionId, int AuthorityRevision, NativeKeyboardConfig? Config, bool PasswordMode, NativeFieldShape Shape, bool ReadOnly, bool CopyAllowed,
    NativeFieldPresentationState Presentation);

public readonly record struct NativeFieldOpenRequest(NativeFieldUpdateRequest Field, string Text, int SelectionStart, int SelectionEnd)
{
    public int SessionId => Field.SessionId;
}
