namespace Pexil.Presentation.Tests;

public sealed class FollowerTests : GameTest
{
    private readonly Transform lead = new SceneObject("Lead") { Transform = { LocalPosition = new(10, 0, 0) } }.Transform;
    private readonly Transform other = new SceneObject("Other").Transform;

    private FollowerConstraint Follow(RelationType relation, params Transform[] targets)
    {
        var o = new SceneObject("Follower") { IsOn = false, Transform = { LocalPosition = new(0, 5, 0) } };
        var follower = o.Add<FollowerConstraint>();
        follower.RelationType = relation;
        follower.TargetInfos = [.. targets.Select(t => new TargetInfo { Target = t })];
        o.IsOn = true;
        return follower;
    }

    [Fact]
    public void An_imitator_does_as_much_as_its_targets()
    {
        var follower = Follow(RelationType.Imitator, lead, other);
        lead.LocalPosition += Vector3.UnitX;
        other.LocalPosition += Vector3.UnitX;
        (lead.LocalScale, other.LocalScale) = (new(2), new(3));
        Frames();
        Assert.Equal((new(2, 5, 0), new(6)), (follower.Transform.LocalPosition, follower.Transform.LocalScale));
        (follower.PositionWeight, follower.ScaleWeight) = (0.5f, 2);
        Frames();
        Assert.Equal((new(1, 5, 0), new(6)), (follower.Transform.LocalPosition, follower.Transform.LocalScale));

        follower.SnapWeight(1);
        Assert.Equal([0, 1], follower.TargetInfos.Select(t => t!.TotalWeight));
        follower.SnapPose();
        lead.LocalPosition *= 2;
        Frames();
        Assert.Equal(new(0, 5, 0), follower.Transform.LocalPosition);
        follower.RelationType = RelationType.None;
        follower.Transform.LocalPosition = new(7, 7, 7);
        Frames();
        Assert.Equal(new(7, 7, 7), follower.Transform.LocalPosition);
    }

    /// <summary>Three revolutions and back: also the steps at whole ones, where a turn has no axis.</summary>
    [Theory]
    [InlineData(15, 0.5f)]
    [InlineData(90, 0.25f)]
    [InlineData(-40, 1)]
    public void Turns_are_followed_all_the_way(float step, float weight)
    {
        var follower = Follow(RelationType.Imitator, lead);
        follower.RotationWeight = weight;
        var turned = 0f;
        for (var i = 0; i < 2 * 1080 / Math.Abs(step); i++)
        {
            turned += i < 1080 / Math.Abs(step) ? step : -step;
            lead.LocalDegrees = new(0, 0, turned);
            Frames();
            Assert.Equal(0, Maths.AngleBetween(Maths.Turn(new(0, 0, turned * weight)), follower.Transform.LocalRotation), 0.1f);
        }
    }

    [Fact]
    public void A_child_by_choice_moves_as_a_real_one()
    {
        var follower = Follow(RelationType.Child, lead);
        follower.Transform.SetParent(other);
        follower.SavePose();
        var real = new SceneObject("Child", lead).Transform;
        real.Position = follower.Transform.Position;
        (lead.LocalPosition, lead.LocalDegrees, lead.LocalScale) = (new(3, 4, 0), new(0, 0, 90), new(2));
        (other.LocalPosition, other.LocalDegrees) = (new(-50, 0, 0), new(0, 0, 30));
        Frames();
        Near(real.Position, follower.Transform.Position);
        Near(real.Degrees, follower.Transform.Degrees);
        lead.LocalScale = default;
        Frames();
        Assert.True(float.IsFinite(follower.Transform.Position.X + follower.Transform.LocalScale.X));
        lead.Owner.Destroy();
        Frames(2);
        Near(follower.TargetInfos[0]!.FollowerMatrix.Position, follower.Transform.Position);
    }

    [Theory]
    [InlineData(ConnectionType.CopyMovement, 1, 20, 5, 90)]
    [InlineData(ConnectionType.CopyMovement, 0, 0, 5, 0)]
    [InlineData(ConnectionType.CopyMovement, 0.5f, 10, 5, 45)]
    [InlineData(ConnectionType.ConnectAsChild, 1, 25, -10, 90)]
    [InlineData(ConnectionType.None, 1, 0, 5, 0)]
    public void A_simple_follower_has_one_lead(ConnectionType connection, float weight, float x, float y, float degrees)
    {
        var o = new SceneObject("Follower") { IsOn = false, Transform = { LocalPosition = new(0, 5, 0) } };
        var many = o.Add<MultipleFollower>();
        many.followData = [null, new() { leadTransform = lead }];
        (many.connectionType, many.positionFollowWeight, many.rotationFollowWeight, many.followIndex) = (connection, weight, weight, 1);
        o.IsOn = true;
        lead.LocalPosition = new(30, 0, 0);
        lead.LocalDegrees = new(0, 0, 90);
        Frames();
        Near(new(x, y, degrees), o.Transform.LocalPosition with { Z = o.Transform.LocalDegrees.Z });
        lead.LocalPosition = default;
        for (many.followIndex = 0; many.followIndex < 4; many.followIndex += 2) Frames();
        Near(new(x, y, 0), o.Transform.LocalPosition);
    }

    [Fact]
    public void A_lead_that_comes_later_takes_its_follower_along_from_where_that_stands()
    {
        var follower = new SceneObject("Follower") { Transform = { LocalPosition = new(0, 5, 0) } }.Add<Follower>();
        (follower.connectionType, follower.positionFollowWeight) = (ConnectionType.ConnectAsChild, 1);
        Frames();
        follower.leadTransform = lead;
        Frames();
        Near(new(0, 5, 0), follower.Transform.LocalPosition);
        lead.LocalPosition += Vector3.UnitX;
        Frames();
        Near(new(1, 5, 0), follower.Transform.LocalPosition);
    }

    [Fact]
    public void Angles_go_the_short_way()
    {
        Assert.Equal([180, -170, 170, -180, 10], ((float[])[180, 190, -190, -540, 730]).Select(LeadFollower.FloatAbs180));
        Assert.Equal(0, Maths.AngleBetween(Quaternion.Identity, LeadFollower.CustomLerp(Maths.Turn(new(0, 0, 350)), Maths.Turn(new(0, 0, 10)), 0.5f)), 0.1f);
    }
}
