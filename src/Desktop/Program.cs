Console.WriteLine("Pexil");
