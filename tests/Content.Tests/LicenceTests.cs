using Zarnock.Tools.Content;

namespace Zarnock.Content.Tests;

public sealed class LicenceTests : IDisposable
{
    readonly string m_folder = Directory.CreateTempSubdirectory("zarnock-licences-").FullName;
    readonly List<string> m_brought = [];

    string Book => Path.Combine(m_folder, "Licences.txt");

    public void Dispose() => Directory.Delete(m_folder, recursive: true);

    [Fact]
    public void Each_package_stands_in_the_book_with_its_own_text_or_with_ours()
    {
        Bring("Own", "MIT", "lib/Own.dll", ("LICENSE.txt", "Free for all."));
        Bring("Twin", "MIT", "lib/Twin.dll", ("License.md", "Free for all.\n"));
        Bring("Named", "MIT", "lib/Named.dll");
        Bring("Native", "MIT", "runtimes/any/native/libnative.so", ("THIRD-PARTY-NOTICES.txt", "For the library."));
        Bring("Added", "MIT", "runtimes/any/native/libadded.so", ("LICENSE.txt", "See the other file."));
        Write("texts/MIT.txt", "Permission is granted.");
        Write("texts/Added.txt", "The other file.");
        m_brought.Add(Write("fonts/licence.txt", "Sans\n\nA font."));

        Assert.Equal("", Make());
        var book = File.ReadAllText(Book).Split(new string('=', 80), StringSplitOptions.TrimEntries)[1..];
        Assert.Equal(
        [
            ("Added", "See the other file."), ("Added", "The other file."), ("Named\nNative", "Copyright (c) Somebody\n\nPermission is granted."),
            ("Native", "For the library."), ("Own\nTwin", "Free for all."), ("Sans", "A font."),
        ], book.Chunk(2).Select(part => (part[0], part[1])));
    }

    [Theory]
    [InlineData("Silent", "Apache-2.0", "lib/Silent.dll")]
    [InlineData("Silent", "MIT", "runtimes/any/native/libsilent.so")]
    public void A_package_without_a_text_stops_the_build_by_its_name(string id, string licence, string file)
    {
        Write("texts/MIT.txt", "Permission is granted.");
        Bring(id, licence, file);
        Assert.Contains($"{id}.txt(1): error CONTENT: {id} 1.0 doesn't tell", Make());
        Assert.False(File.Exists(Book));
    }

    string Make()
    {
        var (errors, console) = (new StringWriter(), Console.Error);
        Console.SetError(errors);
        try
        {
            var code = Licences.Write(Write("brought.txt", string.Join('\n', m_brought)), Path.Combine(m_folder, "texts"), Book);
            Assert.Equal(code == 0, errors.ToString() == "");
            return errors.ToString();
        }
        finally
        {
            Console.SetError(console);
        }
    }

    void Bring(string id, string licence, string file, params ReadOnlySpan<(string Name, string Text)> texts)
    {
        Write($"{id}/{id}.nuspec", $"<package><metadata><id>{id}</id><version>1.0</version><authors>Somebody</authors><license>{licence}</license></metadata></package>");
        foreach (var (name, text) in texts) Write($"{id}/{name}", text);
        m_brought.Add(Write($"{id}/{file}", ""));
    }

    string Write(string file, string text)
    {
        var path = Path.Combine(m_folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
        return path;
    }
}
