namespace Pexil.Foundation.Tests;

public class VectorTests : GameTest
{
    [Fact]
    public void Vectors_change_their_dimension()
    {
        Assert.Equal((-4, 3), (new Vector4(1, -4, 3, 2).Min(), new Vector3(1, -4, 3).Max()));
        Assert.Equal(new(1, 4), new Vector3(-1, 4, 5).Absolute().To2D());
        Assert.Equal(new(2, 6, 0, 7), new Vector2(1, 3).Multiply(2).To3D().To4D(7));
        Assert.Equal(new(2, 3), new Vector2(4, 9).Divide(new Vector2(2, 3)));
    }

    [Fact]
    public void Rectangles_grow_and_become_boxes()
    {
        var rect = new Rect(0, 0, 1, 1);
        Assert.Equal(new(0, -1, 2, 2), rect.Encapsulate(new Vector2(2, -1)));
        Assert.Equal(new(-1, 0, 2, 3), rect.Encapsulate(new Rect(-1, 1, 1, 2)));
        Assert.Equal(new(-2, 0.25f, 5, 0.5f), rect.Expand(2, -0.25f));
        Assert.Equal(new(0, 1), rect.GetVertex(0, 1));
        Assert.Equal(new(1, 0), rect.GetVertex(5, -5));
        Assert.Equal(new Bounds(new(0.5f, 0.5f, 3), new(1, 1, 4)), rect.ToBounds(3, 4));
        Assert.Equal(rect, rect.ToBounds().ToRect());
        Assert.Equal(new(1, 0, 5), rect.ToBounds(3, 4).GetVertex(1, 0, 1));
    }

    [Fact]
    public void A_matrix_comes_apart()
    {
        var turn = Maths.Turn(new(20, -50, 70));
        var pose = Matrix.Pose(new(1, 2, 3), turn, new(2, 3, 4));
        Assert.Equal(new(1, 2, 3), pose.ExtractPosition());
        Near(new(2, 3, 4), pose.ExtractScale());
        Assert.True(Maths.AngleBetween(turn, pose.ExtractRotation()) < 0.1f);
    }

    [Fact]
    public void A_point_changes_its_space()
    {
        Transform a = new SceneObject("a").Transform, b = new SceneObject("b").Transform;
        (a.LocalPosition, a.LocalScale) = (new(10, 0, 0), new(2));
        (b.LocalPosition, b.LocalDegrees) = (new(0, 5, 0), new(0, 0, 90));
        Assert.Equal(new(12, 0, 0), a.TransformPoint(Vector3.UnitX, null));
        Near(new(-5, -12, 0), a.TransformPoint(Vector3.UnitX, b));
        Near(new(0, -2, 0), a.TransformDirection(Vector3.UnitX, b));
        Near(Vector3.UnitX, a.InverseTransformPoint(new(-5, -12, 0), b));
        Near(Vector3.UnitX, a.InverseTransformDirection(new(0, -2, 0), b));
        b.Owner.Destroy();
        Near(Vector3.UnitX, a.InverseTransformPoint(new(12, 0, 0), b));
    }

    [Theory]
    [InlineData(0, 0, 2, 2, 0, 2, 2, 0, true)]
    [InlineData(0, 0, 2, 0, 1, 1, 1, 0, true)]
    [InlineData(0, 0, 2, 0, 0, 1, 2, 1, false)]
    [InlineData(0, 0, 2, 0, 1, 0, 5, 5, true)]
    [InlineData(0, 0, 2, 0, 0, 0, -5, 5, true)]
    [InlineData(0, 0, 2, 0, 2, 0, 5, 5, false)]
    [InlineData(0, 0, 2, 0, 3, 0, -1, 0, false)]
    [InlineData(0, 0, 0, 2, 0, 1, 5, 5, true)]
    [InlineData(0, 0, 3, 0, 3, 7, 3, 0, true)]
    [InlineData(0, 0, 2, 0, 3, 1, 3, -1, false)]
    public void Segments_meet(float x1, float y1, float x2, float y2, float x3, float y3, float x4, float y4, bool meet) =>
        Assert.Equal(meet, MathUtils.LinesIntersect(new(x1, y1), new(x2, y2), new(x3, y3), new(x4, y4)));

    [Fact]
    public void Lines_have_distances_and_one_meeting()
    {
        Assert.Equal(5, MathUtils.DistanceToSegment(Vector3.Zero, Vector3.Zero, new(3, 4, 0)));
        Assert.Equal(5, MathUtils.DistanceToSegment(new(-9, 0, 0), Vector3.Zero, new(3, 4, 0)));
        Assert.Equal(4, MathUtils.DistanceToSegment(new(-9, 0, 0), new(9, 0, 0), new(3, 0, 4)));
        Assert.Equal(new(3, 3), MathUtils.LineLineIntersection(Vector2.Zero, Vector2.One, new(3, 0), new(3, 1)));
        Assert.False(float.IsFinite(MathUtils.LineLineIntersection(Vector2.Zero, Vector2.One, new(3, 0), new(4, 1)).X));
        var (a, b) = (1, 2);
        MathUtils.Swap(ref a, ref b);
        Assert.Equal((2, 1), (a, b));
    }

    [Fact]
    public void A_number_fits_into_a_colour()
    {
        Assert.Equal((default, Vector4.UnitX, Vector4.UnitX),
            (MathUtils.EncodeFloatRgba(-1), MathUtils.EncodeFloatRgba(1), MathUtils.EncodeFloatRgba(9)));
        for (var value = 0f; value < 1; value += 0.00371f)
            Assert.Equal(value, MathUtils.DecodeFloatRgba(MathUtils.EncodeFloatRgba(value)), 1e-7f);
    }

    [Fact]
    public void Splines_weigh_four_points()
    {
        foreach (var type in Enum.GetValues<SplineType>())
        {
            var spline = new SplineInterpolator(type);
            Assert.Equal((Vector4.UnitY, Vector4.UnitZ), (spline[0], spline[1]));
            for (var t = 0f; t <= 1; t += 0.125f)
            {
                Assert.Equal(1, Vector4.Dot(spline[t, 0.3f, -0.6f], Vector4.One), 1e-5f);
                if (type == SplineType.Hermite) Assert.True(Vector4.Distance(new SplineInterpolator(SplineType.Catmull)[t], spline[t, 0, 0]) < 1e-6f);
            }
        }

        // Full tension: no swing, the outer points count for nothing. Full bias: only the way that it came.
        var hermite = new SplineInterpolator(SplineType.Hermite) { Tension = 1 };
        Assert.Equal(new(0, 0.5f, 0.5f, 0), hermite[0.5f]);
        Assert.Equal(new(-0.125f, 0.75f, 0.375f, 0), hermite[0.5f, 0, 1]);
    }

    [Theory]
    [InlineData("", "")]
    [InlineData("a", "")]
    [InlineData("ab", "aabb")]
    [InlineData("abc", "aabc abcc")]
    [InlineData("abcd", "aabc abcd bcdd")]
    public void A_curve_is_walked_by_stretches(string points, string windows)
    {
        var curve = new CurveSegmentIterator<char>(points);
        var seen = new List<string>();
        while (curve.MoveNext()) seen.Add($"{curve.Point0}{curve.Point1}{curve.Point2}{curve.Point3}");
        Assert.Equal(windows, string.Join(' ', seen));
    }

    [Fact]
    public void A_ray_asks_one_collider_alone()
    {
        var console = ReportLog.Begin();
        var near = Add("near", 10);
        var far = Add("far", 30);
        far.Owner.Layer = 3;
        var right = new Ray(Vector3.Zero, Vector3.UnitX);
        Assert.True(far.Raycast(right, out var hit) && hit!.Value.Distance == 28);
        Assert.False(far.Raycast(right, out hit, maxDistance: 27) || hit is not null);
        Assert.False(far.Raycast(new(Vector3.Zero, -Vector3.UnitX), out _));
        Assert.Empty(console.Reports);

        near.Owner.Layer = 31;
        Assert.False(far.Raycast(right, out hit));
        Assert.Equal(near, hit!.Value.Collider);
        Assert.Equal("BoxCollider2D.Raycast() need a unique temp layer to work! Make sure Layer #31 is unused!", Assert.Single(console.Reports).Text);
        Assert.Equal(3, far.Owner.Layer);

        // Round corners: past them, onto them, and beside them onto the side.
        near.Owner.Layer = 0;
        near.EdgeRadius = 1;
        Assert.False(near.Raycast(new(new(0, 2.95f, 0), new(1, 0.02f, 0)), out _));
        Assert.True(near.Raycast(new(new(0, 2.6f, 5), Vector3.UnitX), out hit));
        Assert.Equal(8 - 0.8f, hit!.Value.Distance, 1e-3f);
        Assert.True(near.Raycast(new(new(0, 2, 0), Vector3.UnitX), out hit) && hit!.Value.Distance == 7);

        static BoxCollider2D Add(string name, float x)
        {
            var collider = new SceneObject(name).Add<BoxCollider2D>();
            collider.Transform.LocalPosition = new(x, 0, 100);
            collider.Size = new(4, 4);
            return collider;
        }
    }
}
