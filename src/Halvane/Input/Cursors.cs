using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;

namespace Halvane;

/// <summary>
/// Decides on the shape of the mouse pointer. What lies under it may wish for one; a claim beats the wish for as long as it is held. Only the
/// one who made either can take it back.
/// </summary>
public static class Cursors
{
    static (object? Owner, CursorType Type) wish, claim;

    /// <summary>The window shows a shape of ours.</summary>
    static bool isShown;

    public static event Action<CursorType>? Changed;

    /// <summary>The shape that has won, shown or not.</summary>
    public static CursorType Current { get; private set; }

    /// <summary>Leaves the pointer as it is, whatever it is over.</summary>
    public static bool Disabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Reapply();
        }
    }

    public static void Set(object owner, CursorType type) => Change(ref wish, (owner, type));

    public static void Clear(object owner)
    {
        if (wish.Owner == owner) Change(ref wish, default);
    }

    public static void Claim(object owner, CursorType type) => Change(ref claim, (owner, type));

    public static void Release(object owner)
    {
        if (claim.Owner == owner) Change(ref claim, default);
    }

    /// <summary>Shows the current shape again, after somebody else has set the window's.</summary>
    public static void Reapply()
    {
        var shape = Disabled ? CursorShape.Default : (CursorShape)Current;
        if (shape is CursorShape.Default && !isShown) return;
        isShown = shape is not CursorShape.Default;
        GameHost.Current.Platform.Window.Cursor = shape;
    }

    internal static void ResetState() => (wish, claim, Changed, Current, isShown, Disabled) = (default, default, null, default, false, false);

    static void Change(ref (object?, CursorType) slot, (object?, CursorType) value)
    {
        slot = value;
        var type = claim.Owner is null ? wish.Type : claim.Type;
        if (type == Current) return;
        Current = type;
        Reapply();
        Changed?.Invoke(type);
    }
}
