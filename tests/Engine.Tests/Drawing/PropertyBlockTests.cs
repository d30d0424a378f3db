/*
 * Stores two floats in a PropertyBlock, then puts a vector and a matrix under the same ids, and
 * checks that neither value has overwritten part of the other.
 */
using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.Tests.Drawing;

public sealed class PropertyBlockTests
{
    [Fact]
    public void A_value_that_becomes_larger_leaves_its_neighbours_alone()
    {
        var block = new PropertyBlock();
        block.SetFloat(1, 5);
        block.SetFloat(2, 7);
        block.SetVector(1, new(1, 2, 3, 4));
        block.SetMatrix(2, Matrix4x4.CreateScale(2));
        // Setting the vector again, now that the matrix is stored, shows that a write of unchanged
        // size stays within its place too.
        block.SetVector(1, new(4, 3, 2, 1));
        Assert.Equal((new Vector4(4, 3, 2, 1), Matrix4x4.CreateScale(2)), (block.GetVector(1), block.GetMatrix(2)));
    }
}
