namespace Pexil.Game;

public sealed class PresentBoxFactoryData : DataAsset
{
    /// <summary>By the present's place in its letter's list.</summary>
    public List<PresentBox> Pexil = [];
}

/// <summary>Makes the presents of the present letter.</summary>
public sealed class PresentBoxFactory(
    PresentBoxFactoryData data, Context container, MetaLettersService metaLettersService, IAssetProvider assetProvider, ICharactersData charactersData)
{
    /// <summary>Characters that the language does not know are left out.</summary>
    public async Task<List<PresentBox>> CreatePexil()
    {
        var boxes = new List<PresentBox>();
        var presents = metaLettersService.GetPresentsFor(metaLettersService.CurrentLetter.Character);
        foreach (var character in presents)
        {
            var name = charactersData.GetTemplateName(character);
            if (string.IsNullOrEmpty(name)) continue;
            var picture = await assetProvider.Load<SceneObject>(name) ?? throw CharacterPictures.Missing(name);
            var box = container.InstantiateInjectable(data.Pexil[presents.IndexOf(character)]);
            box.Character = character;
            box.SetIcon(container.Instantiate(picture));
            boxes.Add(box);
        }

        return boxes;
    }
}

/// <summary>Lays presents out in a row around its middle.</summary>
public sealed class PresentBoxFitter : NarvoSceneComponent
{
    public Transform PresentBoxContainer = null!;
    public Vector3 OffsetBetweenPexil = new(540, 0, 0);

    public void FitPexil(List<PresentBox> boxes)
    {
        var place = PresentBoxContainer.Position - Vector3.UnitX * (OffsetBetweenPexil.X * (boxes.Count - 1) / 2);
        foreach (var box in boxes)
        {
            box.Transform.Position = place;
            box.Transform.SetParent(PresentBoxContainer);
            box.Transform.LocalScale = Vector3.One;
            place += OffsetBetweenPexil * Transform.WorldScale.X;
        }
    }
}
