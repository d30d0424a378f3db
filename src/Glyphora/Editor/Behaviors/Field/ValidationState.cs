/*
 * The verdict on a text, with a null status for valid, so the default value is valid too.
 * AutoValidateBehavior relies on that when no validator objects.
 */
namespace Halvane;

/// <summary>Whether a field's text will do. With any status it doesn't.</summary>
public readonly record struct ValidationState
{
    public const string InvalidStatus = "invalid", PendingStatus = "pending";

    readonly string? status, message;

    /// <summary>
    /// Empty strings become null, so a state made from two of them equals default.
    /// </summary>
    public ValidationState(string? status, string? message) => (this.status, this.message) = (status is "" ? null : status, message is "" ? null : message);

    public string Status => status ?? "";
    public string Message => message ?? "";
    public bool IsValid => status is null;

    public static ValidationState Valid() => default;
    public static ValidationState Invalid(string? message) => new(InvalidStatus, message);
    public static ValidationState Pending() => new(PendingStatus, null);
}
