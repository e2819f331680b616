namespace Pexil.Foundation.Tests;

public class RingBufferTests
{
    [Theory]
    [InlineData(0, true)]
    [InlineData(0, false)]
    [InlineData(5, true)]
    [InlineData(8, true)]
    [InlineData(1, false)]
    public void A_ring_buffer_does_what_a_list_does(int size, bool erase)
    {
        var random = new Random(size);
        var buffer = new RingBuffer<string>(size, erase);
        var list = new List<string>();
        for (var step = 0; step < 20000; step++)
        {
            string item = $"{random.Next(50)}";
            var isFull = size > 0 && list.Count == size;
            var index = random.Next(list.Count + 1);
            switch (random.Next(list.Count > 40 ? 12 : 10))
            {
                case 0 or 1 or 2:
                    buffer.AddLast(item);
                    if (isFull) list.RemoveAt(0);
                    list.Add(item);
                    break;
                case 3 or 4:
                    buffer.AddFirst(item);
                    if (isFull) list.RemoveAt(size - 1);
                    list.Insert(0, item);
                    break;
                case 5 or 6 when !isFull:
                    buffer.Insert(random.Next(2) == 0 || index == list.Count ? index : index - list.Count, item);
                    list.Insert(index, item);
                    break;
                case 7 when index < list.Count:
                    buffer.RemoveAt(index);
                    list.RemoveAt(index);
                    break;
                case 8:
                    Assert.Equal(list.IndexOf(item), buffer.IndexOf(item));
                    Assert.Equal(list.Remove(item), buffer.Remove(item));
                    break;
                case 9 when list.Count > 0:
                    Assert.Equal((list[0], list[^1], list[^1]), (buffer.First, buffer.Last, buffer[-1]));
                    Assert.Equal(list[0], buffer.PopFirst());
                    list.RemoveAt(0);
                    if (list.Count == 0) break;
                    Assert.Equal(list[^1], buffer.PopLast());
                    list.RemoveAt(list.Count - 1);
                    break;
                case 10:
                    buffer.RemoveLast(7);
                    list.RemoveRange(list.Count - 7, 7);
                    break;
                case 11:
                    buffer.RemoveFirst(30);
                    list.RemoveRange(0, 30);
                    buffer.TrimExcess();
                    break;
            }

            Assert.Equal(list, buffer.ToArray());
        }

        Assert.Equal(list, buffer);
        buffer.Clear();
        buffer.AddFirst("again");
        Assert.Equal(["again"], buffer);
    }

    [Fact]
    public void A_bound_drops_the_far_end_until_it_is_lifted()
    {
        var buffer = new RingBuffer<int>(5);
        buffer.AddRange([1, 2, 3, 4, 5, 6]);
        Assert.Equal([2, 3, 4, 5, 6], buffer);
        buffer.Insert(2, 99);
        Assert.Equal([2, 3, 99, 4, 5], buffer);
        buffer.Insert(3, 88);
        Assert.Equal([3, 99, 4, 88, 5], buffer);
        Assert.Equal(5, buffer.Capacity);
        buffer.Capacity = 3;
        buffer.Add(7);
        Assert.Equal((8, 6), (buffer.Capacity, buffer.Count));
    }

    [Fact]
    public void Room_is_made_by_doubling()
    {
        var buffer = new RingBuffer<int>();
        Assert.Equal(0, buffer.Capacity);
        buffer.AddLast(1);
        Assert.Equal(4, buffer.Capacity);
        buffer.AddRange([2, 3, 4, 5]);
        Assert.Equal(8, buffer.Capacity);
        buffer.Clear();
        buffer.TrimExcess();
        Assert.Equal(4, buffer.Capacity);
        Assert.Equal((8, 4), (new RingBuffer<int>([1, 2, 3, 4, 5]).Capacity, new RingBuffer<int>(Enumerable.Range(1, 3)).Capacity));
    }

    [Fact]
    public void What_cannot_be_done_changes_nothing()
    {
        var buffer = new RingBuffer<int>([1, 2, 3]);
        foreach (var index in new[] { -4, 3 })
        {
            Assert.Equal("Index is out of range", Assert.Throws<IndexOutOfRangeException>(() => buffer[index]).Message);
            Assert.Throws<IndexOutOfRangeException>(() => buffer.RemoveAt(index));
        }

        Assert.Throws<IndexOutOfRangeException>(() => buffer.Insert(4, 0));
        foreach (var remove in new Action<int>[] { buffer.RemoveFirst, buffer.RemoveLast })
        {
            remove(0);
            Assert.Equal("Cannot remove negative number of elements", Assert.Throws<InvalidOperationException>(() => remove(-1)).Message);
            Assert.Equal("Cannot remove more elements than contained", Assert.Throws<ArgumentOutOfRangeException>(() => remove(4)).Message);
        }

        Assert.Throws<ArgumentException>(() => buffer.CopyTo(new int[3], 1));
        Assert.Equal([1, 2, 3], buffer);

        var empty = new RingBuffer<int>();
        foreach (var read in new Func<int>[] { () => empty.First, () => empty.Last, empty.PopFirst, empty.PopLast })
            Assert.Equal("Buffer is empty", Assert.Throws<InvalidOperationException>(() => read()).Message);
        empty.CopyTo(null!, 7);
        empty.Clear();
    }

    [Fact]
    public void A_ring_buffer_may_change_while_it_is_read_and_lets_go_of_what_has_left()
    {
        var buffer = new RingBuffer<int>([1, 2, 3, 4, 5]);
        var seen = new List<int>();
        foreach (var item in buffer)
        {
            seen.Add(item);
            buffer.PopFirst();
        }

        Assert.Equal([1, 3, 5], seen);

        var held = new RingBuffer<object>(3);
        var gone = PushOut(held);
        GC.Collect();
        Assert.False(gone.IsAlive);
        GC.KeepAlive(held);
    }

    // In a method of its own, so that no local keeps the object.
    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    private static WeakReference PushOut(RingBuffer<object> buffer)
    {
        var first = new object();
        buffer.AddRange([first, 2, 3, 4]);
        return new(first);
    }
}
