namespace Zarnock.Engine.Assets;

/// <summary>
/// How much the game takes in from outside. What it really gets stays far below. Whatever says that it is larger is damaged or means harm,
/// and is refused before it has the memory.
/// </summary>
public static class Intake
{
    /// <summary>The largest answer, packed text or archive, once unpacked.</summary>
    public const int MostBytes = 50_000_000;

    /// <summary>The largest picture: it takes 64 MB of memory.</summary>
    public const int MostPixels = 4096 * 4096;

    /// <exception cref="InvalidDataException">The picture is too large, or has no size.</exception>
    public static void CheckPicture(int width, int height)
    {
        if (width < 1 || height < 1 || (long)width * height > MostPixels) throw new InvalidDataException($"A picture of {width} × {height} pixels is not taken.");
    }

    /// <summary>Says how much it was.</summary>
    /// <exception cref="InvalidDataException">There is more than the limit.</exception>
    public static long Copy(Stream from, Stream to, long limit = MostBytes)
    {
        var buffer = new byte[81_920];
        var sum = 0L;
        while (from.Read(buffer) is > 0 and var count)
        {
            if ((sum += count) > limit) throw new InvalidDataException($"More than {limit} bytes are not taken.");
            to.Write(buffer, 0, count);
        }
        return sum;
    }
}
