namespace Pexil.Foundation.Tests;

public class ScreenTests : GameTest
{
    [Theory]
    [InlineData(1920, 1080, OrunAppAspectRatio.Aspect16by9, 3, 768, 682)]
    [InlineData(1024, 768, OrunAppAspectRatio.Aspect4by3, 0, 768, 768)]
    [InlineData(1900, 1000, OrunAppAspectRatio.Aspect16by9, 3, 768, 682)]
    [InlineData(2000, 1000, OrunAppAspectRatio.Aspect195by90, 0, 768, 900)]
    [InlineData(1250, 1000, OrunAppAspectRatio.Aspect5by4, 0, 768, 819.198f)]
    [InlineData(1100, 1000, OrunAppAspectRatio.AspectOthers, 0, 768, 930.906f)]
    [InlineData(1080, 1920, OrunAppAspectRatio.Aspect16by9, 3, 1024, 1152)]
    [InlineData(800, 1000, OrunAppAspectRatio.Aspect5by4, 0, 1024, 960)]
    [InlineData(1000, 1000, OrunAppAspectRatio.Aspect5by4, 0, 1024, 1365.33f)]
    [InlineData(500, 1000, OrunAppAspectRatio.AspectOthers, 0, 1024, 1152)]
    public void A_shape_has_a_class_and_a_view(int width, int height, OrunAppAspectRatio ratio, int index, float size, float view)
    {
        Device.IsDevelopment = false;
        Screen.Resize(width, height);
        AddCamera(z: -100);
        Assert.Equal((ratio, index, size), (ScreenUtilities.GetAspectRatio(), ScreenUtilities.GetAspectRatioToIndex(), ScreenUtilities.BaseOrthographicSizeToUI));
        Assert.Equal(view, ScreenUtilities.CalculateCameraSizeToUIView(), 0.01f);
    }

    [Fact]
    public void What_a_camera_shows_places_the_interface()
    {
        Assert.Throws<InvalidOperationException>(() => ScreenUtilities.ScaleUnitToPoint());
        var camera = AddCamera(z: -100);
        camera.HalfHeight = 384;
        Assert.Equal((0.5f, 0.5625f), (ScreenUtilities.ScaleUnitToPoint(), ScreenUtilities.ScaleUnitToPointForLandscapeLargerThan4By3()));
        Assert.Equal(new(0, -384, -90), ScreenUtilities.CalculatePositionToUIView(planeZ: 10));
        ScreenUtilities.SetObjectPlane(camera.Owner, beforeCamera: false);
        Assert.Equal(-100 + 2 * camera.Far, camera.Transform.Position.Z);

        Assert.Equal(768 / 720f, camera.GetPixelSize(null, 5).Y, 1e-4f);
        var half = new SceneObject("HALF");
        half.Transform.LocalScale = new(2, 1, 1);
        Assert.Equal(384 / 720f, camera.GetPixelSize(half.Transform, 5).X, 1e-4f);

        Assert.Equal(768, ScreenUtilities.BaseOrthographicSizeToUI);
        Screen.Resize(500, 1000);
        Assert.Equal(768, ScreenUtilities.BaseOrthographicSizeToUI);
        ScreenUtilities.ResetAspect();
        Assert.Equal((1024, 0.75f), (ScreenUtilities.BaseOrthographicSizeToUI, ScreenUtilities.BaseAspect));
    }

    [Theory]
    [InlineData(DevicePlatform.Android, 200, 1, 1, 200)]
    [InlineData(DevicePlatform.Android, 0, 720, 1280, 320)]
    [InlineData(DevicePlatform.Android, 0, 800, 480, 240)]
    [InlineData(DevicePlatform.Android, 0, 480, 320, 160)]
    [InlineData(DevicePlatform.Android, 0, 320, 240, 120)]
    [InlineData(DevicePlatform.IOS, 0, 2048, 1536, 264)]
    [InlineData(DevicePlatform.MacOS, 0, 1, 1, 72)]
    [InlineData(DevicePlatform.Desktop, 0, 1, 1, 96)]
    public void The_density_of_a_screen_is_guessed_where_the_device_does_not_tell_it(DevicePlatform platform, float reported, int width, int height, float density) =>
        Assert.Equal(density, PlatformUtils.PixelsPerInch(platform, reported, width, height));

    [Fact]
    public void The_container_follows_its_camera()
    {
        Screen.Resize(2000, 1000);
        var camera = AddCamera(z: -100);
        var holder = new SceneObject("HOLDER");
        holder.Transform.LocalPosition = new(0, 30, 0);
        camera.Transform.SetParent(holder.Transform, keepWorld: false);
        camera.HalfHeight = 900;
        var container = new SceneObject("UIContainer").Add<AdaptiveUIContainer>();
        container.Transform.LocalPosition = new(0, 7, 10);
        container.Transform.LocalScale = new(2);
        Messages.Send(AdaptiveUIContainer.SizeMessage);
        Assert.Equal(new(2), container.Transform.LocalScale);
        Frames();
        Check(1, 2);

        camera.HalfHeight += 0.0999f;
        Frames();
        Check(1, 2);
        camera.HalfHeight = 1800;
        Frames();
        Check(2, 4);
        container.ShiftAtDeltaCamSize = false;
        camera.HalfHeight = 450;
        Messages.Send(AdaptiveUIContainer.SizeMessage);
        Assert.Equal(0.5f * 2 * 2 / 1.79f, container.Transform.LocalScale.Y, 1e-3f);
        container.Destroy();
        Frames();
        Assert.False(Messages.HasListener(AdaptiveUIContainer.SizeMessage));

        void Check(float adopted, float scale)
        {
            Assert.Equal(new Vector3(0, 7 + adopted * (900 - 768 + 30), 10), container.Transform.LocalPosition);
            Near(new(scale * 2 / 1.79f, scale * 2 / 1.79f, 1), container.Transform.LocalScale);
        }
    }
}
