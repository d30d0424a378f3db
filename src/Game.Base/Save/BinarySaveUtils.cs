/*
 * Packs the whole folder of binary records into one archive, either as a zip or under an extension
 * of its own, and unpacks the zip over that folder again. Both public creators go through Create,
 * and ApplySaveZipFile reads only the file that CreateSaveZipFile makes.
 */
using Zarnock.Engine.Assets;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>The binary records as one file, to be taken elsewhere.</summary>
public static class BinarySaveUtils
{
    const string ZipFileName = "Save", ZipFileFormat = "zip";
    const string CustomZipFileName = "CustomSave", CustomZipFileFormat = "zsave";

    public static string ZipDir => Path.Combine(Folders.Persistent, "MemPackZip");
    public static string ZipFilePath => Path.Combine(ZipDir, $"{ZipFileName}.{ZipFileFormat}");
    public static string CustomZipFilePath => Path.Combine(ZipDir, $"{CustomZipFileName}.{CustomZipFileFormat}");

    public static void CreateSaveZipFile() => Create(ZipFileName, ZipFileFormat);

    public static void CreateSaveZipCustomFormatFile() => Create(CustomZipFileName, CustomZipFileFormat);

    /// <summary>Puts the records back. They count from the next start on.</summary>
    public static void ApplySaveZipFile() => PellorPackerUtils.ExtractZipToFolder(ZipFilePath, SaveUtils.SaveDir);

    static void Create(string name, string format)
    {
        // Makes sure that there is a folder to pack even before anything was saved; an existing
        // one is left as it is.
        Directory.CreateDirectory(SaveUtils.SaveDir);
        PellorPackerUtils.CreateZip(SaveUtils.SaveDir, ZipDir, name, extension: format);
    }
}
