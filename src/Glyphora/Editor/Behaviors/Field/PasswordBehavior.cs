namespace Halvane;

/// <summary>Only what is drawn is masked: the editor's text is the real one.</summary>
[TypeGroup("Field", 4), TypeDescription("Single-line password: mask input; block copy; secure native keyboard")]
public sealed partial class PasswordBehavior : SingleLineBehavior
{
    /// <summary>Its first code point is shown for every character.</summary>
    [StateProperty(nameof(NotifyChanged))] string? maskChar = "•";

    [StateProperty(nameof(NotifyChanged))] bool allowCopy;

    Saved<int> savedMask;
    Saved<bool> savedCopyBlocked;

    /// <summary>The text is shown as it is, as while the user holds a button beside the field.</summary>
    public bool Revealed
    {
        get;
        set
        {
            field = value;
            if (IsEnabled) Editable.DisplayMaskCodepoint = Mask;
        }
    }

    int Mask => Revealed ? 0 : maskChar is null or "" or ['\0', ..] ? UnicodeData.Bullet : Utf16.DecodeScalarAt(maskChar, 0, out _);

    protected override void OnEnable()
    {
        // First, and last to go: others hear of the rest and may throw.
        Editable.DisplayMaskCodepoint = savedMask.Capture(Editable.DisplayMaskCodepoint, Mask);
        base.OnEnable();
        Editable.RequireSecureInput();
        Editable.CopyBlocked = savedCopyBlocked.Capture(Editable.CopyBlocked, !allowCopy);
    }

    protected override void OnDisable()
    {
        Editable.CopyBlocked = savedCopyBlocked.Restore();
        Editable.ReleaseSecureInput();
        base.OnDisable();
        Editable.DisplayMaskCodepoint = savedMask.Restore();
    }
}
