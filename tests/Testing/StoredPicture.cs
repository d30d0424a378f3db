using System.Runtime.CompilerServices;
using Zarnock.Engine.Drawing;

namespace Zarnock.Testing;

/// <summary>
/// Compares what was drawn with the picture of that name in the folder "Pictures" beside the test. One that differs is written next to it,
/// as NAME.actual.png; to accept it, give it the stored one's name.
/// </summary>
public static class StoredPicture
{
    /// <param name="tolerance">How far a channel may be off: drivers round differently.</param>
    /// <param name="share">How many pixels may be further off: edges fall differently.</param>
    public static void Check(Picture actual, string name, int tolerance = 6, double share = 0.001, [CallerFilePath] string test = "")
    {
        var stored = Path.Combine(Path.GetDirectoryName(test)!, "Pictures", name + ".png");
        var written = Path.ChangeExtension(stored, ".actual.png");
        var complaint = Complaint(actual, stored, tolerance, share);
        if (complaint is null)
        {
            File.Delete(written);
            return;
        }
        actual.Save(written);
        throw new PictureDiffersException($"{complaint} See {written}.");
    }

    static string? Complaint(Picture actual, string stored, int tolerance, double share)
    {
        if (!File.Exists(stored)) return $"There is no picture {stored} yet.";
        var expected = Picture.Load(stored);
        if ((expected.Width, expected.Height) != (actual.Width, actual.Height))
            return $"{stored} is {expected.Width} x {expected.Height}, not {actual.Width} x {actual.Height}.";
        var different = actual.CountDifferent(expected, tolerance);
        return different <= share * actual.Pixels.Length ? null : $"{different} pixels differ from {stored}.";
    }
}
