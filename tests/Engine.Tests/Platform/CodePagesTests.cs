/*
 * Checks which parts of the process memory may be given back to the system, and that code still
 * runs afterwards. The choice is tested on a made-up memory map, the giving back on the test
 * process itself.
 */
using Zarnock.Engine.Platform;

namespace Zarnock.Engine.Tests.Platform;

public sealed class CodePagesTests
{
    /// <summary>
    /// In the form of Linux's smaps. The first and last entries qualify: private, not writable,
    /// from a file and without anonymous memory. The others each break a rule: a changed page, a
    /// writable part, no file, or shared memory.
    /// </summary>
    const string Maps = """
        1000-3000 r-xp 00001000 fe:00 77                         /usr/lib/driver with a name.so
        Rss:                   8 kB
        Anonymous:             0 kB
        3000-4000 r--p 00003000 fe:00 77                         /usr/lib/linked.so
        Anonymous:             4 kB
        4000-5000 rw-p 00004000 fe:00 77                         /usr/lib/data.so
        Anonymous:             0 kB
        5000-6000 r-xp 00000000 00:00 0
        Anonymous:             0 kB
        6000-7000 r-xp 00000000 00:00 0                          [vdso]
        Anonymous:             0 kB
        7000-8000 r--s 00000000 fe:00 78                         /shared/with/others
        Anonymous:             0 kB
        7f00a0000000-7f00a0001000 r--p 00000000 fe:00 79         /usr/lib/constants.so
        Anonymous:             0 kB
        """;

    [Fact]
    public void Only_what_is_still_as_in_its_file_is_given_back() =>
        Assert.Equal([(0x1000, 0x2000), (0x7f00a0000000, 0x1000)], CodePages.FindUnwritten(Maps.Split('\n')).Select(part => ((long)part.Start, (long)part.Size)));

    [Fact]
    public void What_was_given_back_still_runs()
    {
        // Sorting afterwards runs library code whose pages may have just been given back, and has
        // to find them again.
        CodePages.Release();
        Assert.Equal("12", string.Concat(new[] { 2, 1 }.Order()));
    }
}
