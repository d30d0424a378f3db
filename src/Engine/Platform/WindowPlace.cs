using System.Globalization;
using System.Text;
using Zarnock.Engine.Assets;

namespace Zarnock.Engine.Platform;

/// <summary>Where a window lies on the desktop, in the desktop's units from the upper left corner. One that fills the screen goes back there.</summary>
sealed record WindowPlace(int X, int Y, int Width, int Height, bool IsMaximized = false, bool IsFullScreen = false)
{
    /// <summary>Null when nothing usable was kept.</summary>
    public static WindowPlace? Read(string path) => SafeFile.TryRead(path, static content => Parse(Encoding.UTF8.GetString(content)));

    public void Write(string path)
    {
        try
        {
            SafeFile.Write(path, Encoding.UTF8.GetBytes(ToText()));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The place of the window can't be kept: {e.Message}");
        }
    }

    /// <summary>Whether a screen is large enough, and shows the middle of the upper edge, by which the window can be moved.</summary>
    public bool FitsInto(int x, int y, int width, int height) =>
        Width <= width && Height <= height && X + Width / 2 >= x && X + Width / 2 < x + width && Y >= y && Y < y + height;

    internal string ToText() => string.Create(CultureInfo.InvariantCulture, $"{X} {Y} {Width} {Height}{(IsMaximized ? " maximized" : "")}{(IsFullScreen ? " full-screen" : "")}");

    internal static WindowPlace Parse(string text)
    {
        var words = text.Split(' ');
        var numbers = Array.ConvertAll(words[..4], static word => int.Parse(word, CultureInfo.InvariantCulture));
        if (numbers[2] <= 0 || numbers[3] <= 0) throw new FormatException("A window has a size.");
        return new(numbers[0], numbers[1], numbers[2], numbers[3], words.Contains("maximized"), words.Contains("full-screen"));
    }
}
