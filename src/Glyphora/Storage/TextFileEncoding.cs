namespace Halvane;

/// <summary>How bytes are decoded; <see cref="Auto"/> goes by the byte-order mark and takes text without one for UTF-8.</summary>
public enum TextFileEncoding
{
    Auto, Utf8, Utf16LittleEndian, Utf16BigEndian, Utf32LittleEndian, Utf32BigEndian,
}
