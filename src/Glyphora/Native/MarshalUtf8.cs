using System.Runtime.InteropServices;
using System.Text;

namespace Halvane;

/// <summary>Hands texts to native code: as UTF-8 in native memory, with a zero at the end.</summary>
static unsafe class MarshalUtf8
{
    /// <summary>The pointers hold until it returns. Without a picture its format is null.</summary>
    public delegate void ItemsCall(nint[] formats, nint[] datas, int count, string? imageFormat, nint image, int imageLength);

    /// <inheritdoc cref="AllocHGlobalUtf8(ReadOnlySpan{byte})"/>
    public static nint AllocHGlobalUtf8(string? str) => AllocHGlobalUtf8(Encoding.UTF8.GetBytes(str ?? ""));

    /// <summary>The caller frees it with <see cref="Marshal.FreeHGlobal"/>.</summary>
    public static nint AllocHGlobalUtf8(ReadOnlySpan<byte> utf8)
    {
        var block = Marshal.AllocHGlobal(utf8.Length + 1);
        var bytes = new Span<byte>((void*)block, utf8.Length + 1);
        utf8.CopyTo(bytes);
        bytes[^1] = 0;
        return block;
    }

    /// <summary>Makes one native call with all that is to go on the clipboard. False, without a call, when that is nothing.</summary>
    public static bool WithItems(in ClipboardWrite write, ItemsCall call)
    {
        if (write.IsEmpty) return false;
        var texts = write.Texts ?? [];
        nint[] formats = new nint[texts.Count], datas = new nint[texts.Count];
        try
        {
            for (var i = 0; i < texts.Count; i++)
            {
                formats[i] = AllocHGlobalUtf8(texts[i].Format.Identifier);
                datas[i] = AllocHGlobalUtf8(texts[i].Data);
            }
            var image = write.Image;
            fixed (byte* pixels = image.Data)
                call(formats, datas, texts.Count, write.HasImage ? image.Format.Identifier : null, (nint)pixels, image.Data.Length);
            return true;
        }
        finally
        {
            Array.ForEach(formats, Marshal.FreeHGlobal);
            Array.ForEach(datas, Marshal.FreeHGlobal);
        }
    }
}
