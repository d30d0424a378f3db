/*
 * Wraps a reflected member and its object so that the console can show, edit or call it. Reading
 * goes through Value and Text; typed text goes through Write, which converts it, holds numbers
 * within their range and sets Value. Step works out a neighbouring number or enum name, and sends
 * numbers through Write as well. Failures while setting or calling are logged by Try and do not
 * reach the caller.
 */
using System.ComponentModel;
using System.Globalization;
using System.Reflection;
using Zarnock.Engine;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.DebugTools;

/// <summary>A method, field or property of one object, as the console calls, reads and writes it.</summary>
public sealed class DebugMember(object instance, DebugMemberEntry entry)
{
    public string Group => entry.Group;
    public int Order => entry.Order;

    /// <summary>By which it is remembered as a favourite.</summary>
    public string Name { get; } = $"{entry.Member.DeclaringType!.FullName}|{entry.Group}|{entry.Member.Name}";
    public string CodeName => entry.Member.Name;
    public string Label { get; } = entry.Member.GetCustomAttribute<DisplayNameAttribute>()?.DisplayName ?? entry.Member.Name;

    /// <summary>Null for an action.</summary>
    public Type? ValueType => (entry.Member as FieldInfo)?.FieldType ?? (entry.Member as PropertyInfo)?.PropertyType;
    /// <summary>
    /// An enum has the type code of its underlying integer, so it is ruled out first. A nullable
    /// number has the code Object and does not count as a number here.
    /// </summary>
    public bool IsNumber => ValueType is { IsEnum: false } type && Type.GetTypeCode(type) is >= TypeCode.SByte and <= TypeCode.Decimal;
    /// <summary>
    /// A property needs a public setter, unless it is marked with DebugFeat: then a private one
    /// will do.
    /// </summary>
    public bool CanWrite => entry.Member is FieldInfo { IsInitOnly: false } or PropertyInfo { SetMethod.IsPublic: true }
        || entry.Member is PropertyInfo { CanWrite: true } && entry.Member.IsDefined(typeof(DebugFeatAttribute));

    /// <summary>Null also while there is nothing to tell of, such as a level's options in the menu.</summary>
    public object? Value
    {
        get
        {
            try
            {
                return entry.Member is FieldInfo member ? member.GetValue(instance) : ((PropertyInfo)entry.Member).GetValue(instance);
            }
            catch (TargetInvocationException)
            {
                return null;
            }
        }
        set => Try(() =>
        {
            if (entry.Member is FieldInfo member) member.SetValue(instance, value);
            else ((PropertyInfo)entry.Member).SetValue(instance, value);
        });
    }

    public string Text => Convert.ToString(Value, CultureInfo.InvariantCulture) ?? "";

    /// <summary>
    /// Try catches what is thrown before the method returns; a returned task is left to run and is
    /// not awaited.
    /// </summary>
    public void Invoke() => Try(() => (((MethodInfo)entry.Member).Invoke(instance, []) as Task)?.Forget());

    /// <summary>A text that is no such value changes nothing.</summary>
    public void Write(string text)
    {
        // Every number begins like this while it is typed.
        if (IsNumber && text is "" or "-" or ".") return;
        try
        {
            // ChangeType can't convert to a nullable type, so the type inside is used. The
            // invariant culture makes the point the decimal sign whatever the device's language.
            var value = Convert.ChangeType(text, Nullable.GetUnderlyingType(ValueType!) ?? ValueType!, CultureInfo.InvariantCulture);
            Value = IsNumber ? WithinRange(value) : value;
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            // The old value stays. Typing 300 for a byte overflows and ends here.
            Log.Error($"Error converting {text} to {ValueType!.Name}: {e.Message}");
        }
    }

    /// <summary>Goes to the next number or choice, or back.</summary>
    public void Step(int direction)
    {
        if (ValueType is { IsEnum: true } type)
        {
            var names = Enum.GetNames(type);
            // Adding the length keeps the index from going negative: with three names, one step
            // back from the first is (0 - 1 + 3) % 3 = 2, the last. A value without a name counts
            // as the first.
            Value = Enum.Parse(type, names[(Math.Max(Array.IndexOf(names, Text), 0) + direction + names.Length) % names.Length]);
            return;
        }
        var step = (decimal)(entry.Member.GetCustomAttribute<IncrementAttribute>()?.Step ?? 1);
        // Decimal keeps steps such as 0.1 exact. Text that is no number, such as True, is left
        // alone.
        if (decimal.TryParse(Text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)) Write((number + direction * step).ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// Clamps as a double and converts back to the member's own type, since reflection would refuse
    /// a double for an int property.
    /// </summary>
    object WithinRange(object number) => entry.Member.GetCustomAttribute<NumberRangeAttribute>() is { } range
        ? Convert.ChangeType(Math.Clamp(Convert.ToDouble(number, CultureInfo.InvariantCulture), range.Min, range.Max), ValueType!, CultureInfo.InvariantCulture)
        : number;

    static void Try(Action call)
    {
        try
        {
            call();
        }
        catch (Exception e)
        {
            // Reflection wraps what the member threw, so the cause is logged in its place.
            Log.Exception(e is TargetInvocationException { InnerException: { } cause } ? cause : e);
        }
    }
}
