using System.IO.Compression;
using Zarnock.Tools.Unicode;

// Bakes the properties of all characters and the official test files from the text files of the Unicode database. Needed only for another version
// of Unicode. Debian's package unicode-data has the files in /usr/share/unicode; what is committed comes from its version 17.0.0.
if (args is not [var folder] || !File.Exists("Zarnock.slnx"))
{
    Console.Error.WriteLine("In the root of the repository: dotnet run --project tools/Unicode -- DATABASE_FOLDER");
    return 2;
}

var database = new Database(folder);
var blob = Blob.Bake(database);
File.WriteAllBytes("src/Glyphora/Unicode/UnicodeData.bytes", blob);
Console.WriteLine($"Unicode {database.Version}: {blob.Length} bytes");

foreach (var name in (string[])["auxiliary/LineBreakTest", "auxiliary/WordBreakTest", "auxiliary/GraphemeBreakTest", "BidiTest", "BidiCharacterTest"])
{
    // Without comments, but for the first line: it tells the version.
    var lines = database.Lines(name).Select((line, index) => index == 0 ? line : line.Split('#')[0].Trim()).Where(line => line != "");
    using var packed = File.Create($"tests/Glyphora.Tests/Unicode/Data/{Path.GetFileName(name)}.txt.br");
    using var writer = new StreamWriter(new BrotliStream(packed, CompressionLevel.SmallestSize));
    writer.Write(string.Join('\n', lines));
}
return 0;
