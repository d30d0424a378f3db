using System.Globalization;

namespace Zarnock.Game.App;

/// <summary>Large amounts of money in few letters: "1.23 k", "12.34 m".</summary>
public static class GameStrings
{
    /// <summary>What is left of the names of the powers of a thousand after three letters.</summary>
    static readonly string[] s_names = ("k m bil tri qua qui sex sep oct qui dec und dod tre Qua qui sek sep oct new vig unv duo tre qua qui sex sep oct nov "
        + "tri unt duo tre qua qui sex sep oct nov qua unq duo tre qua qui sex sep oct nov qui unq duo tre qua qui sex sep oct nov "
        + "sex uns duo tre qua qui sex sep oct nov sep uns duo tre qua qui sex sep oct nov oct uno duo tre qua qui sex sep oct nov "
        + "non unn duo tre qua qui sex sep oct nov cen").Split(' ');

    /// <summary>Cut to two digits behind the point, never rounded up. Below a thousand the whole amount is shown.</summary>
    public static string GetMoneyShortVariant(double value, string defaultFormat = "0", string moneyFormat = "#.##", string postfixFormat = "{0} {1}")
    {
        var power = value > 0 ? MathF.Floor((float)Math.Log(value, 1000)) : 0;
        if (power < 1 || !float.IsFinite(power)) return value.ToString(defaultFormat, CultureInfo.CurrentCulture);
        var index = Math.Min((int)power, s_names.Length);
        // As a decimal: in binary, a hundred times 1.15 is less than 115.
        var money = decimal.Truncate((decimal)(value / Math.Pow(1000, index)) * 100) / 100;
        return string.Format(CultureInfo.InvariantCulture, postfixFormat, money.ToString(moneyFormat, CultureInfo.InvariantCulture), s_names[index - 1]);
    }
}
