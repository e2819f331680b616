using System.Collections;

namespace Pexil.Foundation;

/// <summary>
/// A list that grows and shrinks at both ends without moving its elements. With a size it is bounded: what is added
/// at one end of a full one pushes out the element at the other.
/// </summary>
public sealed class RingBuffer<T> : IList<T>
{
    // The number of slots is 0 or a power of two, so that "& mask" leads round from the last to the first.
    private T[] buffer = [];
    private int startIndex, fixedSize = -1;
    private readonly bool erase;

    public RingBuffer(bool erase) : this(0, erase) { }

    /// <param name="erase">Whether a slot that becomes free lets go of what it held.</param>
    public RingBuffer(int size = 0, bool erase = true)
    {
        this.erase = erase;
        if (size <= 0) return;
        fixedSize = size;
        Resize(size);
    }

    public RingBuffer(IEnumerable<T> items, bool erase = true)
    {
        this.erase = erase;
        if (items is IList<T> list)
        {
            Resize(list.Count);
            list.CopyTo(buffer, 0);
            Count = list.Count;
        }
        else AddRange(items);
    }

    public int Count { get; private set; }

    /// <summary>The bound, or the number of slots without one. Setting it lifts the bound and keeps all elements.</summary>
    public int Capacity
    {
        get => fixedSize > 0 ? fixedSize : buffer.Length;
        set
        {
            fixedSize = -1;
            Resize(Math.Max(Count, value));
        }
    }

    public bool IsReadOnly => false;

    public T First => Slot(FirstPosition());
    public T Last => Slot(FirstPosition() + Count - 1);

    /// <summary>Negative indices count from the end: −1 is the last element.</summary>
    public T this[int index]
    {
        get => Slot(Position(index, Count - 1));
        set => Slot(Position(index, Count - 1)) = value;
    }

    public void AddFirst(T item)
    {
        GrowFirst();
        Slot(0) = item;
    }

    public void AddLast(T item)
    {
        GrowLast();
        Slot(Count - 1) = item;
    }

    public void Add(T item) => AddLast(item);

    public void AddRange(IEnumerable<T> items)
    {
        foreach (var item in items) AddLast(item);
    }

    public T PopFirst()
    {
        var item = First;
        RemoveFirst();
        return item;
    }

    public T PopLast()
    {
        var item = Last;
        RemoveLast();
        return item;
    }

    public void RemoveFirst(int n = 1)
    {
        Free(0, n);
        startIndex = startIndex + n & buffer.Length - 1;
        Count -= n;
    }

    public void RemoveLast(int n = 1)
    {
        Free(Count - n, n);
        Count -= n;
    }

    /// <summary>Moves only the shorter side. In a full bounded buffer the far end goes first, and the index is one of what is left.</summary>
    public void Insert(int index, T item)
    {
        index = Position(index, Count);
        if (index == Count)
        {
            AddLast(item);
            return;
        }

        if (index > Count / 2)
        {
            GrowLast();
            for (var i = Count - 1; i > index; i--) Slot(i) = Slot(i - 1);
        }
        else
        {
            GrowFirst();
            for (var i = 0; i < index; i++) Slot(i) = Slot(i + 1);
        }

        Slot(index) = item;
    }

    public void RemoveAt(int index)
    {
        index = Position(index, Count - 1);
        if (index > Count / 2)
        {
            for (var i = index; i < Count - 1; i++) Slot(i) = Slot(i + 1);
            RemoveLast();
        }
        else
        {
            for (var i = index; i > 0; i--) Slot(i) = Slot(i - 1);
            RemoveFirst();
        }
    }

    public bool Remove(T item)
    {
        var index = IndexOf(item);
        if (index < 0) return false;
        RemoveAt(index);
        return true;
    }

    public int IndexOf(T item)
    {
        for (var i = 0; i < Count; i++)
            if (EqualityComparer<T>.Default.Equals(Slot(i), item)) return i;
        return -1;
    }

    public bool Contains(T item) => IndexOf(item) >= 0;

    public void CopyTo(T[] array, int arrayIndex)
    {
        if (Count == 0) return;
        var unbroken = Math.Min(Count, buffer.Length - startIndex);
        Array.Copy(buffer, startIndex, array, arrayIndex, unbroken);
        Array.Copy(buffer, 0, array, arrayIndex + unbroken, Count - unbroken);
    }

    public T[] ToArray()
    {
        var array = new T[Count];
        CopyTo(array, 0);
        return array;
    }

    public void Clear()
    {
        RemoveLast(Count);
        startIndex = 0;
    }

    public void TrimExcess() => Resize(Math.Max(Count, 4));

    /// <summary>Goes by position over what is there at each step: the buffer may change on the way.</summary>
    public IEnumerator<T> GetEnumerator()
    {
        for (var i = 0; i < Count; i++) yield return Slot(i);
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private ref T Slot(int position) => ref buffer[startIndex + position & buffer.Length - 1];

    private int Position(int index, int last)
    {
        if (index < 0) index += Count;
        return index >= 0 && index <= last ? index : throw new IndexOutOfRangeException("Index is out of range");
    }

    private int FirstPosition() => Count > 0 ? 0 : throw new InvalidOperationException("Buffer is empty");

    private void GrowFirst()
    {
        if (Count == fixedSize) RemoveLast();
        MakeRoom();
        startIndex = startIndex - 1 & buffer.Length - 1;
    }

    private void GrowLast()
    {
        if (Count == fixedSize) RemoveFirst();
        MakeRoom();
    }

    private void MakeRoom()
    {
        if (Count == buffer.Length) Resize(Math.Max(checked(2 * Count), 4));
        Count++;
    }

    private void Free(int position, int n)
    {
        if (n < 0) throw new InvalidOperationException("Cannot remove negative number of elements");
        if (n > Count) throw new ArgumentOutOfRangeException(null, "Cannot remove more elements than contained");
        if (!erase) return;
        for (var i = position; i < position + n; i++) Slot(i) = default!;
    }

    private void Resize(int capacity)
    {
        capacity = checked((int)BitOperations.RoundUpToPowerOf2((uint)capacity));
        if (capacity == buffer.Length) return;
        var larger = new T[capacity];
        CopyTo(larger, 0);
        (buffer, startIndex) = (larger, 0);
    }
}
