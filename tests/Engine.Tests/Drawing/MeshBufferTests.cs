/*
 * Marks ranges of a mesh buffer as edited and checks which blocks are then handed out for sending.
 */
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.Tests.Drawing;

public sealed class MeshBufferTests
{
    /// <summary>
    /// Blocks hold 2048 elements: 2000 to 2100 touches two, hence 0-4096. A run is split after 64
    /// blocks, at 131072, and the last block stops at the buffer's size.
    /// </summary>
    [Theory]
    [InlineData("0:10", "0-2048")]
    [InlineData("2000:100", "0-4096")]
    [InlineData("0:10 200000:10", "0-2048 198656-200704")]
    [InlineData("126000:6000", "124928-131072 131072-133120")] // over the end of a word of bits
    [InlineData("299990:10", "299008-300000")]
    public void Only_the_blocks_that_changed_are_sent(string edits, string expected)
    {
        var buffer = new MeshBuffer();
        buffer.Resize(300_000);
        buffer.MarkClean();

        foreach (var edit in edits.Split(' ')) buffer.Edit(int.Parse(edit.Split(':')[0]), int.Parse(edit.Split(':')[1]));

        var sent = new List<string>();
        while (buffer.TryTakeDirty(out var start, out var length)) sent.Add($"{start}-{start + length}");
        Assert.Equal(expected, string.Join(' ', sent));
    }
}
