using static Pexil.Foundation.OrunAppCountryCode;

namespace Pexil.ParentMenus;

/// <summary>Whether somebody is old enough to agree to the use of his data.</summary>
public interface IAcceptedAge
{
    bool Accept(int age);
}

/// <summary>What holds where no country says otherwise.</summary>
public sealed class DefaultAcceptAge : IAcceptedAge
{
    private const int MinAge = 13;

    public bool Accept(int age) => age >= MinAge;
}

/// <summary>Each country sets an age of its own.</summary>
public sealed class CountryAcceptAge : IAcceptedAge
{
    private static readonly ILog Log = LogFactory.Create(typeof(CountryAcceptAge));

    private static readonly Dictionary<OrunAppCountryCode, int> MinAges = new()
    {
        [AT] = 14,
        [BG] = 14,
        [CY] = 14,
        [IT] = 14,
        [LT] = 14,
        [ES] = 14,
        [CZ] = 15,
        [FR] = 15,
        [GR] = 15,
        [HR] = 16,
        [DE] = 16,
        [HU] = 16,
        [IE] = 16,
        [LU] = 16,
        [PL] = 16,
        [RO] = 16,
        [SK] = 16,
        [SI] = 16,
        [CH] = 16,
        [NL] = 16,
    };

    private readonly DefaultAcceptAge elsewhere = new();
    private readonly ICountryAnalyzer selector = new CountrySelector().Init();

    public bool Accept(int age)
    {
        try
        {
            var country = selector.UserCountry;
            if (country == UN) Log.Error("DefaultAcceptAge country code is UN, return result as default age: {0} >= 13", age);
            if (!MinAges.TryGetValue(country, out var minAge)) return elsewhere.Accept(age);
            var result = age >= minAge;
            Log.Debug("Country detected {0}, age {1}, result {2}", country, age, result);
            return result;
        }
        catch (Exception e)
        {
            Log.Error(e, "The country's age is not known: ");
            return elsewhere.Accept(age);
        }
    }
}
