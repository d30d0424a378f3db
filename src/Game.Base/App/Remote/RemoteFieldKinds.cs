/*
 * Turns texts from outside into typed values, one abstract marker class for each kind of value.
 * SetJson in RemoteConfigExtensions calls TryParse and puts the value into the field only when the
 * answer is true, so what is left in the out value after a false is not used. Texts are read in
 * the invariant culture, so the device's language does not matter.
 */
using System.Globalization;
using Newtonsoft.Json;

namespace Zarnock.Game.App;

public abstract class AbstractRemoteBoolField(string name, bool applySuffix) : RemoteField(name, applySuffix)
{
    public override bool TryParse(string text, out object? value)
    {
        // Takes "true" and "False" in any case, but not "1" or "yes".
        var isBool = bool.TryParse(text, out var result);
        value = result;
        return isBool;
    }
}

public abstract class AbstractRemoteIntField(string name, bool applySuffix) : RemoteField(name, applySuffix)
{
    /// <summary>How far the number may go, either way.</summary>
    public int UpTo { get; set; } = OutsideNumbers.Usual;

    public override bool TryParse(string text, out object? value)
    {
        var isInt = int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var result);
        // The limit applies after parsing: a number beyond UpTo still counts as a success. Name is
        // passed with its suffix, if it has one.
        value = (int)OutsideNumbers.Limit(result, Name, UpTo);
        return isInt;
    }
}

public abstract class AbstractRemoteFloatField(string name, bool applySuffix) : RemoteField(name, applySuffix)
{
    /// <summary>How far the number may go, either way.</summary>
    public int UpTo { get; set; } = OutsideNumbers.Usual;

    public override bool TryParse(string text, out object? value)
    {
        // "1.5e2" gives 150. NaN parses as a float but is refused here, before a comparison could
        // let it through.
        var isFloat = float.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var result) && !float.IsNaN(result);
        value = (float)OutsideNumbers.Limit(result, Name, UpTo);
        return isFloat;
    }
}

/// <summary>Takes the exact name of a member or its number.</summary>
public abstract class AbstractRemoteEnumField(string name, Type enumType, bool applySuffix) : RemoteField(name, applySuffix)
{
    public override bool TryParse(string text, out object? value)
    {
        value = null;
        // Names are case-sensitive. "2" is no name, so it goes on to the number branch, which
        // refuses numbers that no member has.
        if (Enum.IsDefined(enumType, text)) value = Enum.Parse(enumType, text);
        else if (int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)
            && Enum.ToObject(enumType, number) is var member && Enum.IsDefined(enumType, member)) value = member;
        return value is not null;
    }
}

public abstract class AbstractRemoteStringField(string name, bool applySuffix) : RemoteField(name, applySuffix)
{
    public override bool TryParse(string text, out object? value)
    {
        // Quotes go from both ends, so "abc" with or without them gives the same value. The length
        // is tested on the untrimmed text.
        value = text.Trim('"');
        return text.Length > 0;
    }
}

public abstract class AbstractRemoteJSONField(string name, Type objectType, bool applySuffix) : RemoteField(name, applySuffix)
{
    public override bool TryParse(string text, out object? value)
    {
        value = null;
        if (string.IsNullOrWhiteSpace(text)) return false;
        try
        {
            // The text "null" gives a null value and still succeeds, so the field is then set to
            // null.
            value = JsonConvert.DeserializeObject(text, objectType, JsonSettings);
            return true;
        }
        catch (Exception)
        {
            // Whatever the text breaks, down to a setter that refuses a value: it is no value of this kind.
            return false;
        }
    }
}

public abstract class AbstractRemoteIntListField(string name, bool applySuffix) : AbstractRemoteJSONField(name, typeof(List<int>), applySuffix)
{
    /// <summary>
    /// Unlike its base, this refuses the text "null", so the field keeps the list it has.
    /// </summary>
    public override bool TryParse(string text, out object? value) => base.TryParse(text, out value) && value is not null;
}
