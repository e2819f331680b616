namespace Pexil.Foundation;

public enum SplineType { Linear = 0, Cubic = 1, Catmull = 2, Hermite = 3 }

/// <summary>
/// How much each of four control points counts at a time from 0 to 1, on the way from the second to the third.
/// Tension and bias shape the Hermite spline only.
/// </summary>
public sealed class SplineInterpolator
{
    public SplineType SplineType;

    private float bias, positiveWeight, negativeWeight, tension;

    public SplineInterpolator(SplineType splineType)
    {
        SplineType = splineType;
        CalculateWeights();
    }

    /// <summary>1 takes all swing out of the curve.</summary>
    public float Tension
    {
        get => tension;
        set
        {
            tension = value;
            CalculateWeights();
        }
    }

    /// <summary>Above 0 the curve follows the way that it came, below 0 the way that it will go.</summary>
    public float Bias
    {
        get => bias;
        set
        {
            bias = value;
            CalculateWeights();
        }
    }

    public Vector4 this[float time]
    {
        get
        {
            float t = time, t2 = t * t, t3 = t2 * t;
            switch (SplineType)
            {
                case SplineType.Cubic: return new(-t3 + 2 * t2 - t, t3 - 2 * t2 + 1, -t3 + t2 + t, t3 - t2);
                case SplineType.Catmull:
                    return new(-0.5f * t3 + t2 - 0.5f * t, 1.5f * t3 - 2.5f * t2 + 1, -1.5f * t3 + 2 * t2 + 0.5f * t, 0.5f * t3 - 0.5f * t2);
                case SplineType.Hermite:
                    // The two points, and the slopes in which the curve leaves the one and reaches the other.
                    float end = 3 * t2 - 2 * t3, start = 1 - end, leave = t3 - 2 * t2 + t, reach = t3 - t2;
                    return new(
                        -leave * positiveWeight,
                        start + leave * (positiveWeight - negativeWeight) - reach * positiveWeight,
                        end + leave * negativeWeight + reach * (positiveWeight - negativeWeight),
                        reach * negativeWeight);
                default: return new(0, 1 - t, t, 0);
            }
        }
    }

    public Vector4 this[float time, float tension]
    {
        get
        {
            Tension = tension;
            return this[time];
        }
    }

    public Vector4 this[float time, float tension, float bias]
    {
        get
        {
            Bias = bias;
            return this[time, tension];
        }
    }

    public void CalculateWeights()
    {
        var half = (1 - tension) * 0.5f;
        (positiveWeight, negativeWeight) = ((1 + bias) * half, (1 - bias) * half);
    }
}
