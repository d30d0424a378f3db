/*
 * Tests MarshalUtf8.WithItems, which passes clipboard texts to a callback as arrays of pointers to
 * zero-terminated UTF-8 and a picture as a pointer with a length; Received turns those arguments
 * into one string to compare.
 */
using System.Runtime.InteropServices;

namespace Halvane.Tests;

public sealed class MarshalUtf8Tests
{
    [Fact]
    public void Native_code_gets_texts_that_end_and_the_picture_as_it_is()
    {
        ClipboardItem[] texts = [new(new("text/plain"), "Ebbe 🌊"u8.ToArray()), new(new("text/html"), "")];
        // The zero in the middle would cut the picture short if it were treated as text, so all
        // three bytes arriving shows that the length is used.
        var picture = new ClipboardItem(new("image/png"), [1, 0, 2]);

        Assert.Equal("text/plain=Ebbe 🌊 text/html= image/png:010002", Received(new(texts, picture)));
        Assert.Equal("text/plain=Ebbe 🌊 text/html= none:", Received(new(texts)));
        Assert.Equal(" image/png:010002", Received(new([], picture)));
        // An empty write must not reach the callback at all, which shows as null.
        Assert.Null(Received(default));
    }

    /// <summary>
    /// The pointers are read inside the callback and only the finished string leaves it. The result
    /// of WithItems must say whether the callback ran.
    /// </summary>
    static unsafe string? Received(ClipboardWrite write)
    {
        string? received = null;
        var called = MarshalUtf8.WithItems(write, (formats, datas, count, imageFormat, image, imageLength) => received =
            string.Join(' ', Enumerable.Range(0, count).Select(i => $"{Marshal.PtrToStringUTF8(formats[i])}={Marshal.PtrToStringUTF8(datas[i])}"))
            + $" {imageFormat ?? "none"}:{Convert.ToHexString(new ReadOnlySpan<byte>((void*)image, imageLength))}");
        Assert.Equal(called, received is not null);
        return received;
    }
}
