namespace Halvane;

/// <summary>
/// How a local file is read. A mapped file is read in place, which is quick, but ends the process if another program shortens the file:
/// <see cref="Auto"/> maps only what came with the program.
/// </summary>
public enum FileTextBackend
{
    Auto, ChunkedRead, MemoryMapped,
}
