Console.WriteLine("Zarnock");
