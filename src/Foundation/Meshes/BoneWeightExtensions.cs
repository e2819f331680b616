namespace Pexil.Foundation;

/// <summary>The four bones of a vertex by their place, 0 to 3. Any other place is no bone.</summary>
public static class BoneWeightExtensions
{
    public static void Get(this BoneWeight record, int k, out int boneIndex, out float weight) =>
        (boneIndex, weight) = (record.GetIndex(k), record.GetWeight(k));

    public static int GetIndex(this BoneWeight record, int k) =>
        k switch { 0 => record.Index0, 1 => record.Index1, 2 => record.Index2, 3 => record.Index3, _ => -1 };

    public static float GetWeight(this BoneWeight record, int k) =>
        k switch { 0 => record.Weight0, 1 => record.Weight1, 2 => record.Weight2, 3 => record.Weight3, _ => 0 };

    public static BoneWeight Set(this BoneWeight record, int k, int boneIndex, float weight) => record.SetIndex(k, boneIndex).SetWeight(k, weight);

    public static BoneWeight SetIndex(this BoneWeight record, int k, int value) => k switch
    {
        0 => record with { Index0 = value },
        1 => record with { Index1 = value },
        2 => record with { Index2 = value },
        3 => record with { Index3 = value },
        _ => record,
    };

    public static BoneWeight SetWeight(this BoneWeight record, int k, float value) => k switch
    {
        0 => record with { Weight0 = value },
        1 => record with { Weight1 = value },
        2 => record with { Weight2 = value },
        3 => record with { Weight3 = value },
        _ => record,
    };

    public static float SumWeight(this BoneWeight record) => record.Weight0 + record.Weight1 + record.Weight2 + record.Weight3;

    /// <summary>The same shares with a sum of 1; unchanged, if there are none.</summary>
    public static BoneWeight Normalized(this BoneWeight record)
    {
        var sum = record.SumWeight();
        return sum == 0 ? record : record with
        {
            Weight0 = record.Weight0 / sum,
            Weight1 = record.Weight1 / sum,
            Weight2 = record.Weight2 / sum,
            Weight3 = record.Weight3 / sum,
        };
    }
}
